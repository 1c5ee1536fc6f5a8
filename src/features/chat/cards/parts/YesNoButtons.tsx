import { tapOnlyProps } from "../../../../toolkit/pressable";
import css from "./parts.module.css";

interface Props {
  no: string;
  yes: string;
  /** Whether an answer is being sent. */
  busy: boolean;
  onAnswer(accepts: boolean): unknown;
}

/** The two answers to a card. The refusal is always on the left. */
export const YesNoButtons = ({ no, yes, busy, onAnswer }: Props) => (
  <div className={css.answers}>
    <button type="button" disabled={busy} onClick={() => onAnswer(false)} {...tapOnlyProps}>
      {no}
    </button>
    <button type="button" disabled={busy} data-yes onClick={() => onAnswer(true)} {...tapOnlyProps}>
      {yes}
    </button>
  </div>
);
