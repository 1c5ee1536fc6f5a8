import type { ReactNode } from "react";
import { Coupon } from "../../kit/pay/Coupon";
import css from "./GiftCount.module.css";

/** The number on the corner of a gift. */
export const GiftCount = ({ children, isCoupon = false }: { children: ReactNode; isCoupon?: boolean }) => (
  <small className={css.count} data-coupon={isCoupon}>
    {isCoupon ? <Coupon>{children}</Coupon> : children}
  </small>
);
