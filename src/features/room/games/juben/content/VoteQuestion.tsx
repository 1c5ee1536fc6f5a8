import type { ReactNode } from "react";
import css from "./VoteQuestion.module.css";

/** A question of the vote. `children`: its options, each an `li`, in two columns. */
export const VoteQuestion = ({ text, children }: { text: string; children: ReactNode }) => (
  <section className={css.question}>
    <h3>{text}</h3>
    <ul>{children}</ul>
  </section>
);
