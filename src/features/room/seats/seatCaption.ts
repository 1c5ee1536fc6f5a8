import { isGoddessSeat } from "../../../../wire/room";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { Seat } from "../session/records";
import { R } from "./R";

/** Guests and players count their seats from one; the host's, where it is one of them, is number 0. */
export const seatNumberOf = ({ isEightPosition, game }: ChatRoomData, position: number) =>
  isEightPosition || game ? position + 1 : position;

/** Whom a seat is kept for. In a game it is a player's. */
function postOf({ config, positions, game }: ChatRoomData, position: number): string | undefined {
  if (position < 0) return R.string("room_owner");
  if (game) return undefined;
  if (config?.reception && position === 0) return R.string("room_reception");
  return config?.paier && position === positions.length - 1 ? R.string("room_boss") : undefined;
}

/** What a seat is called, whoever sits there. */
function placeOf(room: ChatRoomData, position: number): string {
  const number = seatNumberOf(room, position);
  return postOf(room, position) ?? (number ? R.string("room_seat", number) : R.string("room_admin_chair"));
}

/** What a game adds to a seat. What is not so says nothing. */
export type AriaParts = readonly (string | false | undefined)[];

/** All that the picture of a seat shows, for who only hears of it. */
export function seatAriaLabel(
  room: ChatRoomData,
  { position, name, lock, forbidden }: Seat,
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

/** The words under a seat: who sits there, or whom it waits for. */
export function seatCaption(room: ChatRoomData, { uid, position, name }: Seat): string {
  const post = postOf(room, position);
  if (uid > 0) return post ? `${post}: ${name}` : name;
  if (post || room.config?.types !== "cp-love") return placeOf(room, position);
  return R.string(isGoddessSeat(position) ? "room_goddess_seat" : "room_god_seat");
}
