import type { ReactNode } from "react";
import css from "./ListSectionWrapper.module.css";

/** A group of rows, with a divider under the last. */
export const ListSectionWrapper = ({ children, showDivider }: { children: ReactNode; showDivider: boolean }) => (
  <section>
    {children}
    {showDivider && <hr className={css.divider} />}
  </section>
);
