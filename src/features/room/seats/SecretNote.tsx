import type { ReactNode } from "react";
import css from "./SecretNote.module.css";

/** A note that only this user may read. It drops in when it is dealt. */
export const SecretNote = ({ label, children }: { label: string; children: ReactNode }) => (
  <section className={css.paper} aria-label={label}>
    {children}
  </section>
);
