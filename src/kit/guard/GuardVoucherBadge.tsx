import { Util } from "../../base/phone/Util";
import { NumText } from "../marks/NumText";
import { Coupon } from "../pay/Coupon";
import type { GuardVoucher } from "./GuardVoucher";
import css from "./guard.module.css";

/** At a level's corner: how many cards or coupons for it lie in the user's bag. */
export function GuardVoucherBadge({ held }: { held: GuardVoucher | undefined }) {
  if (!held || Util.isVerify) return null;
  const count = <NumText>{held.count > 99 ? "99+" : held.count}</NumText>;
  return (
    <span className={css.held} data-card={!held.isCoupon}>
      {held.isCoupon ? <Coupon color="rose">{count}</Coupon> : count}
    </span>
  );
}
