import type { CSSProperties } from "react";
import { getVipColor } from "../../base/words/figures";
import { Crown } from "./Crown";
import { R } from "./R";
import css from "./VipBadge.module.css";

/** How far somebody has come by what he spent. Nobody wears a zero. */
export const VipBadge = ({ level }: { level: number }) =>
  level > 0 ? (
    <span
      className={css.badge}
      style={{ "--level": getVipColor(level) } as CSSProperties}
      role="img"
      aria-label={R.string("badge_vip", level)}
    >
      <Crown />
      {level}
    </span>
  ) : null;
