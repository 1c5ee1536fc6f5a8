import { R } from "./R";
import css from "./SpeakingText.module.css";

/**
 * Tells screen readers that the user on a seat is speaking. Stands beside the seat's button, because they would read a changed
 * name of the button aloud, at each pause in a talk.
 */
export const SpeakingText = () => (
  <span className={css.speaking} data-told>
    {R.string("room_speaking")}
  </span>
);
