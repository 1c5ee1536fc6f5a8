import css from "./BadgeNum.module.css";

/** How many wait to be read. */
export const BadgeNum = ({ count }: { count: number }) => <span className={css.badge}>{count > 99 ? "99+" : count}</span>;
