import { getVipColor } from "../../base/words/getVipColor";
import { Crown } from "./Crown";
import { R } from "./R";
import css from "./VipBadge.module.css";
import { vipBackgroundProps } from "./vipBackgroundProps";

/** Badge of a user's VIP level, which grows with what he spends on gifts. Nothing for level 0. */
export const VipBadge = ({ level }: { level: number }) =>
  level > 0 ? (
    <span {...vipBackgroundProps(level, getVipColor(level), css.badge)} role="img" aria-label={R.string("badge_vip", level)}>
      <Crown />
      {level}
    </span>
  ) : null;
