import { paymentGraceMs } from "../../../wire/room";
import { now } from "../../world/clock";
import { type Room, seatOf } from "./Room";
import { rooms } from "./rooms";

interface LostSeat {
  uid: number;
  room: Room;
  position: number;
  at: number;
}

/** Users who lost their seats with their connection, as happens on phones while another app is in front. */
const lost = new Map<number, LostSeat>();

export function noteLostSeat(uid: number) {
  const room = rooms.of(uid);
  const seat = room && seatOf(room, uid);
  if (seat) lost.set(uid, { uid, room, position: seat.position, at: now() });
  else lost.delete(uid);
}

/** Whether the user may return to this seat, lost with his connection, without queueing or paying again. */
export function mayReclaimSeat(room: Room, uid: number, position: number): boolean {
  const seat = lost.get(uid);
  return seat?.room === room && seat.position === position && now() - seat.at < paymentGraceMs;
}

export function forgetLostSeats(isOver: (seat: LostSeat) => boolean) {
  for (const [uid, seat] of lost) if (isOver(seat)) lost.delete(uid);
}
