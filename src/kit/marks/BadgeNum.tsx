import css from "./BadgeNum.module.css";
import { R } from "./R";

/** Number of unread messages. */
export const BadgeNum = ({ count }: { count: number }) => (
  <span className={css.badge} role="img" aria-label={R.string("badge_unread", count)}>
    {count > 99 ? "99+" : count}
  </span>
);
