import type { Bubble } from "./bubbleOf";
import css from "./players.module.css";

/** A bubble over a player's picture. Screen readers get its text from the seat. Keeps its space if empty. */
export const TopIndicator = ({ text, look }: Partial<Bubble>) => (
  <p className={css.top} aria-hidden="true">
    {text && (
      <span key={text} data-look={look}>
        <span>{text}</span>
      </span>
    )}
  </p>
);
