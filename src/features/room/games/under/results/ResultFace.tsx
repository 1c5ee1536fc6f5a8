/*
 * Draws one player in a result dialog, where the caller's size sets voters apart from main
 * players; position 0 is captioned as 1.
 */
import { Avatar } from "../../../../../kit/people/Avatar";
import { R } from "../R";
import type { ResultPlayer } from "./readResult";
import css from "./results.module.css";

interface Props {
  player: ResultPlayer;
  size: number;
  label: "room_num_of_player" | "room_some_num";
}

export const ResultFace = ({ player: { icon, position }, size, label }: Props) => (
  <figure className={css.face}>
    <Avatar icon={icon} size={size} />
    <figcaption>{R.string(label, position + 1)}</figcaption>
  </figure>
);
