import { Util } from "../../base/phone/Util";
import { NumText } from "../marks/NumText";
import { Coupon } from "../pay/Coupon";
import type { GuardVoucher } from "./GuardVoucher";
import css from "./guard.module.css";

/** How many cards or coupons for a guard's level the user has, in the corner of that level. */
export function GuardVoucherBadge({ held }: { held: GuardVoucher | undefined }) {
  if (!held || Util.isVerify) return null;
  const count = <NumText>{held.count > 99 ? "99+" : held.count}</NumText>;
  return (
    <span className={css.held} data-card={!held.isCoupon}>
      {held.isCoupon ? <Coupon color="rose">{count}</Coupon> : count}
    </span>
  );
}
