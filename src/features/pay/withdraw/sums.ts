import { Util } from "../../../base/phone/Util";
import { R } from "./R";
import type { WithdrawalTerms } from "./withdrawApi";

/** The smallest payout, in cents. */
export const minPayoutCents = 10_000;

/** The sum that arrives, and the fee as text. The service applies the minimum fee. */
export function netPayoutOf(cents: number | undefined, { rate, leastFee }: WithdrawalTerms) {
  const arrives =
    cents === undefined ? "" : `${R.string("setting_account_money", ((cents * (1 - rate / 1e7)) / 100).toFixed(2))}，`;
  if (rate <= 0) return { arrives, fee: "" };
  const floor = Math.round(leastFee / 100) + Util.coin;
  const fee = R.string("setting_deduct_fee", `${(rate / 1e5).toFixed(1)}%`);
  return { arrives, fee: leastFee > 0 ? `${fee}, ${R.string("setting_not_enough_as", floor, floor)}` : fee };
}
