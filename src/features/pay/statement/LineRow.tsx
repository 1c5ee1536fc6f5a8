/*
 * Draws one line of the statement inside a row that can be swiped to remove it. `LineRow` supplies
 * the removal and passes `onTap` and `onFolded` on to `SwipeRow`. A line can have several amounts,
 * each drawn by `Sum`.
 */
import { NumText } from "../../../kit/NumText";
import { Picture } from "../../../kit/Picture";
import { showError } from "../../../kit/Toast";
import { R as Pay } from "../R";
import type { Amount } from "./billText";
import { minuteOf } from "./dates";
import css from "./LineRow.module.css";
import { SwipeRow } from "./SwipeRow";
import { type Line, removeLine } from "./statementApi";

interface Props {
  line: Line;
  onTap?: () => unknown;
  onFolded(): void;
}

/** One change of the user's money. */
export function LineRow({ line, onTap, onFolded }: Props) {
  // Resolves to whether the line was removed. A failure is shown here and turned into false, so
  // `SwipeRow` receives an answer instead of a rejection.
  const remove = () =>
    removeLine(line).then(
      () => true,
      (error) => {
        showError(error);
        return false;
      },
    );
  return (
    <SwipeRow onTap={onTap} remove={remove} onFolded={onFolded}>
      <div className={css.line}>
        <span className={css.title}>{line.title}</span>
        <span className={css.amounts}>
          {line.amounts.map((amount, index) => (
            <Sum key={index} of={amount} />
          ))}
        </span>
        <span className={css.note}>{line.note}</span>
        <span className={css.time}>
          <NumText>{minuteOf(line.dateline)}</NumText>
        </span>
      </div>
    </SwipeRow>
  );
}

/**
 * Only "->" is replaced, by a real arrow; other signs appear as they are. With "-" and 1250 cents
 * it reads "-12.50".
 */
const Sum = ({ of: { sign, cents, inCharm } }: { of: Amount }) => (
  <span className={css.sum}>
    <NumText>
      {sign === "->" ? "→" : sign}
      {(cents / 100).toFixed(2)}
    </NumText>
    <Picture src={Pay.imagePath(inCharm ? "ic_charm.svg" : "ic_money.png")} width={16} />
  </span>
);
