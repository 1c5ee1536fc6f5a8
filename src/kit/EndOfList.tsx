import css from "./PagedView.module.css";

/** Says below the last row that it is the last. */
export const EndOfList = ({ children }: { children: string }) => <p className={css.end}>{children}</p>;
