import type { ReactNode } from "react";
import css from "./VoteQuestion.module.css";

/** A question of the vote, with its options two by two: each is an `li`. */
export const VoteQuestion = ({ text, children }: { text: string; children: ReactNode }) => (
  <section className={css.question}>
    <h3>{text}</h3>
    <ul>{children}</ul>
  </section>
);
