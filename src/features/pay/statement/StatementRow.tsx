/*
 * Draws one line of the statement inside a row that can be swiped to remove it. `StatementRow`
 * lays out the texts and the time, and `Sum` draws each amount with its sign and picture. The row
 * holds no state: removal and taps go to the functions that its caller passes in.
 */
import { formatDayTime } from "../../../base/words/times";
import { SwipeRow } from "../../../kit/lists/SwipeRow";
import { NumText } from "../../../kit/marks/NumText";
import { Picture } from "../../../kit/pictures/Picture";
import { R as Pay } from "../R";
import type { SignedAmount } from "./billText";
import { R } from "./R";
import css from "./StatementRow.module.css";
import type { StatementLine } from "./statementApi";

interface Props {
  line: StatementLine;
  onTap?: () => unknown;
  remove(line: StatementLine): Promise<unknown>;
  /**
   * The callers take the line out of their list here, not in `remove`.
   */
  onFolded(): void;
}

/** A row of the statement: one change of the user's money. */
export const StatementRow = ({ line, onTap, remove, onFolded }: Props) => (
  <SwipeRow
    onTap={onTap}
    label={R.string("remove")}
    icon={Pay.imagePath("remove.svg")}
    remove={() => remove(line)}
    onFolded={onFolded}
  >
    <div className={css.line}>
      <div className={css.main}>
        <span className={css.title}>{line.title}</span>
        {line.amounts.map((amount, index) => (
          <Sum key={index} of={amount} />
        ))}
      </div>
      <div className={css.notes}>
        <span>{line.note}</span>
        <NumText>{formatDayTime(line.dateline)}</NumText>
      </div>
    </div>
  </SwipeRow>
);

/**
 * The amount is in hundredths, so 1234 with "+" is shown as +12.34.
 */
const Sum = ({ of: { sign, cents, inCharm } }: { of: SignedAmount }) => (
  <span className={css.sum}>
    <NumText>
      {sign === "->" ? "→" : sign}
      {(cents / 100).toFixed(2)}
    </NumText>
    <Picture src={Pay.imagePath(inCharm ? "ic_charm.svg" : "ic_money.png")} width={16} />
  </span>
);
