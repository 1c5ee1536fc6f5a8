import { Util } from "../../../../base/phone/Util";
import { NumText } from "../../../../kit/marks/NumText";
import type { ManagerLogEntry, Tip } from "../adminApi";
import type { AdminRowProps } from "./rows";
import css from "./rows.module.css";

export const ManagerLogRow = ({ row: { pieces, time } }: AdminRowProps<ManagerLogEntry>) => (
  <div className={css.entry}>
    <p className={css.act}>{pieces.map(({ text, stands }, index) => (stands ? <b key={index}>{text}</b> : text))}</p>
    <time>{time}</time>
  </div>
);

/** Formats a sum with at least one decimal: "1.0", "12.34". */
export const shortSum = (cents: number) => (cents % 100 ? `${cents / 100}` : `${cents / 100}.0`);

export const TipRow = ({ row: { from, to, cents, time } }: AdminRowProps<Tip>) => (
  <div className={css.entry}>
    <p className={css.sides}>
      <span>{from}</span>
      <span className={css.amount}>
        <NumText>{shortSum(cents)}</NumText>
        {Util.coin}
      </span>
    </p>
    <p className={css.sides}>
      <small>{to}</small>
      <time>{time}</time>
    </p>
  </div>
);
