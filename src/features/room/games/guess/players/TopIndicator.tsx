import css from "./players.module.css";
import type { Top } from "./topOf";

/** A bubble over a face, whose seat says the same. Without words it keeps its place. */
export const TopIndicator = ({ text, look }: Partial<Top>) => (
  <p className={css.top} aria-hidden="true">
    {text && (
      <span key={text} data-look={look}>
        <span>{text}</span>
      </span>
    )}
  </p>
);
