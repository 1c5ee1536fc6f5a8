import type { ReactNode } from "react";
import css from "./Coupon.module.css";

/** A ticket: a notch in the middle of each side, a sixth of the height deep. */
export const Coupon = ({ color, children }: { color: string; children?: ReactNode }) => (
  <div className={css.coupon} style={{ background: color }}>
    {children}
  </div>
);
