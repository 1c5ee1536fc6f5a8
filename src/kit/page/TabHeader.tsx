import type { ReactNode } from "react";
import css from "./TabHeader.module.css";

/** The violet bar above a main tab: title or tabs at the left, a button at the right. */
export const TabHeader = ({ children }: { children: ReactNode }) => (
  <header className={css.header} data-bar>
    {children}
  </header>
);
