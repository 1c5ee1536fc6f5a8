import type { ReactNode } from "react";
import css from "./Coupon.module.css";

/** A ticket with a notch in the middle of each side, a sixth of the height deep. */
export const Coupon = ({ color = "brand", children }: { color?: "brand" | "rose"; children?: ReactNode }) => (
  <div className={css.coupon} data-color={color}>
    {children}
  </div>
);
