import css from "./players.module.css";
import type { Top } from "./topOf";

/** A bubble over a player's picture. Screen readers get its text from the seat. Keeps its space if empty. */
export const TopIndicator = ({ text, look }: Partial<Top>) => (
  <p className={css.top} aria-hidden="true">
    {text && (
      <span key={text} data-look={look}>
        <span>{text}</span>
      </span>
    )}
  </p>
);
