import type { ReactNode } from "react";
import css from "./TabHeader.module.css";

/** The violet bar above a main tab: its title or tabs at the left, its button at the right. */
export const TabHeader = ({ children }: { children: ReactNode }) => (
  <header className={css.header} data-bar>
    {children}
  </header>
);
