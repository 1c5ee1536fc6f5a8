import css from "./players.module.css";
import type { Top } from "./topOf";

/** A bubble over a face. Without words it keeps its place. */
export const TopIndicator = ({ text, look }: Partial<Top>) => (
  <p className={css.top}>
    {text && (
      <span key={text} data-look={look}>
        <span>{text}</span>
      </span>
    )}
  </p>
);
