import { Util } from "../../../../base/phone/Util";
import { NumText } from "../../../../kit/marks/NumText";
import type { GiftLogEntry, ManagerLogEntry } from "../adminApi";
import type { AdminRowProps } from "./rows";
import css from "./rows.module.css";

export const ManagerLogRow = ({ row: { pieces, time } }: AdminRowProps<ManagerLogEntry>) => (
  <div className={css.entry}>
    <p className={css.act}>{pieces.map(({ text, stands }, index) => (stands ? <b key={index}>{text}</b> : text))}</p>
    <time>{time}</time>
  </div>
);

/** Formats a sum with at least one decimal: "1.0", "12.34". */
export const formatGiftCents = (cents: number) => (cents % 100 ? `${cents / 100}` : `${cents / 100}.0`);

export const GiftLogRow = ({ row: { from, to, cents, time } }: AdminRowProps<GiftLogEntry>) => (
  <div className={css.entry}>
    <p className={css.sides}>
      <span>{from}</span>
      <span className={css.amount}>
        <NumText>{formatGiftCents(cents)}</NumText>
        {Util.coin}
      </span>
    </p>
    <p className={css.sides}>
      <small>{to}</small>
      <time>{time}</time>
    </p>
  </div>
);
