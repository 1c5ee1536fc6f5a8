import { isGoddessSeat } from "../../../../wire/room";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { SeatFields } from "../session/records";
import { R } from "./R";

/** A seat's number as visitors count, from 1. The host's seat is 0 if it is one of them. */
export const seatNumberOf = ({ isEightPosition, game }: ChatRoomData, position: number) =>
  isEightPosition || game ? position + 1 : position;

/** The role for which a seat is reserved. In a game all seats are for players. */
function postOf({ config, positions, game }: ChatRoomData, position: number): string | undefined {
  if (position < 0) return R.string("room_owner");
  if (game) return undefined;
  if (config?.reception && position === 0) return R.string("room_reception");
  return config?.paier && position === positions.length - 1 ? R.string("room_boss") : undefined;
}

/** The name of a seat, regardless of its user. */
function placeOf(room: ChatRoomData, position: number): string {
  const number = seatNumberOf(room, position);
  return postOf(room, position) ?? (number ? R.string("room_seat", number) : R.string("room_admin_chair"));
}

/** Parts that a game adds to a seat for screen readers. Empty ones are left out. */
export type AriaParts = readonly (string | false | undefined)[];

/** The content of a seat's picture, as text for screen readers. */
export function seatAriaLabel(
  room: ChatRoomData,
  { position, name, lock, forbidden }: SeatFields,
  isAway = false,
  more: AriaParts = [],
): string {
  const isClosed = lock && room.config?.property !== "private";
  const told = [
    placeOf(room, position),
    name,
    isClosed && R.string("room_seat_closed"),
    forbidden && R.string("room_seat_muted"),
    isAway && R.string("room_offline"),
    ...more,
  ];
  return told.filter(Boolean).join(" ");
}

/** The text below a seat: its user, or for whom it is. */
export function seatCaption(room: ChatRoomData, { uid, position, name }: SeatFields): string {
  const post = postOf(room, position);
  if (uid > 0) return post ? `${post}: ${name}` : name;
  if (post || room.config?.types !== "cp-love") return placeOf(room, position);
  return R.string(isGoddessSeat(position) ? "room_goddess_seat" : "room_god_seat");
}
