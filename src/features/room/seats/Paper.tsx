import type { ReactNode } from "react";
import css from "./Paper.module.css";

/** A note that only this user may read. It drops in when it is dealt. */
export const Paper = ({ label, children }: { label: string; children: ReactNode }) => (
  <section className={css.paper} aria-label={label}>
    {children}
  </section>
);
