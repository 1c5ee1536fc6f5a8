import css from "./BadgeNum.module.css";

/** How many wait to be read. */
export const BadgeNum = ({ count }: { count: number }) => (
  <span className={css.badge} role="img" aria-label={`${count}条未读`}>
    {count > 99 ? "99+" : count}
  </span>
);
