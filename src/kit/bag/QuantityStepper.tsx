import { NumText } from "../marks/NumText";
import { Picture } from "../pictures/Picture";
import css from "./QuantityStepper.module.css";
import { R } from "./R";

interface Props {
  count: number;
  most: number;
  onChange(count: number): void;
  /** Shows a label, where nothing else tells what is counted. */
  isNamed?: boolean;
}

/** Chooses a quantity from one to `most`. */
export const QuantityStepper = ({ count, most, onChange, isNamed }: Props) => (
  <div className={css.counter}>
    {isNamed && <span>{R.string("choose_num")}</span>}
    <button type="button" aria-label={R.string("select_less")} disabled={count <= 1} onClick={() => onChange(count - 1)}>
      <Picture src={R.imagePath("ic_minus_num.svg")} width={16} />
    </button>
    <output>
      <NumText>{count}</NumText>
    </output>
    <button type="button" aria-label={R.string("select_more")} disabled={count >= most} onClick={() => onChange(count + 1)}>
      <Picture src={R.imagePath("ic_add_num.svg")} width={16} />
    </button>
  </div>
);
