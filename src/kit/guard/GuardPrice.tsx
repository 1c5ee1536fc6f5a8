import { Util } from "../../base/phone/Util";
import { NumText } from "../marks/NumText";
import { type GuardVoucher, guardPriceWith } from "./GuardVoucher";
import css from "./guard.module.css";

interface Props {
  /** In whole cents. */
  price: number;
  held: GuardVoucher | undefined;
  /** Text after the price, such as "/7天". */
  period: string;
}

/** The price of a guard. With a coupon the reduced price, and the full one crossed out. */
export function GuardPrice({ price, held, period }: Props) {
  const amount = (cents: number) => (
    <>
      <NumText>{cents / 100}</NumText>
      {Util.coin + period}
    </>
  );
  if (!held?.isCoupon) return <p className={css.price}>{amount(price)}</p>;
  return (
    <p className={css.price}>
      {amount(guardPriceWith(held, price))}
      <s>{amount(price)}</s>
    </p>
  );
}
