import type { ReactNode } from "react";
import css from "./ScaffoldBody.module.css";

/** A page's content as a sheet of its own: its round corners show what lies behind. */
export const ScaffoldBody = ({ children, backgroundColor }: { children: ReactNode; backgroundColor?: string }) => (
  <div className={css.behind} style={{ background: backgroundColor }}>
    <div className={css.body}>{children}</div>
  </div>
);
