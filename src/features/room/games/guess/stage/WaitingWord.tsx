/*
 * Draws the picture and name of the given seat with a fixed text. `Cover` shows it to everyone but
 * the drawer while a word is being chosen.
 */
import { observer } from "mobx-react-lite";
import { Avatar } from "../../../../../kit/people/Avatar";
import type { RoomPosition } from "../../../session/records";
import { R } from "../R";
import css from "./Stage.module.css";

/** Shows who is choosing a word. */
export const WaitingWord = observer(function WaitingWord({ position: { icon, name } }: { position: RoomPosition }) {
  return (
    <section className={css.waiting}>
      <Avatar icon={icon} size={44} />
      <p>
        <strong>{name}</strong>
        {R.string("room_choosing_word_with")}
      </p>
    </section>
  );
});
