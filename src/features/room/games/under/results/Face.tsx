/*
 * Draws a player's avatar with a caption that numbers his seat from 1, so position 3 is shown as
 * 4.
 */
import { Avatar } from "../../../../../kit/people/Avatar";
import { R } from "../R";
import type { Player } from "./readResult";
import css from "./results.module.css";

interface Props {
  player: Player;
  size: number;
  label: "room_num_of_player" | "room_some_num";
}

export const Face = ({ player: { icon, position }, size, label }: Props) => (
  <figure className={css.face}>
    <Avatar icon={icon} size={size} />
    <figcaption>{R.string(label, position + 1)}</figcaption>
  </figure>
);
