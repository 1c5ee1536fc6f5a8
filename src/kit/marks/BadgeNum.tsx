import css from "./BadgeNum.module.css";
import { R } from "./R";

/** Number of unread messages. */
export const BadgeNum = ({ id, count }: { id?: string; count: number }) => (
  <span id={id} className={css.badge} role="img" aria-label={R.string("badge_unread", count)}>
    {count > 99 ? "99+" : count}
  </span>
);
