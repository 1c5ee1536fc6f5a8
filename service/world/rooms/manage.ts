/*
 * Lets managers work on seats, throw somebody out, and close or reopen a room. Each action hands
 * an edit to `change`, which checks the right first, so a refused action alters nothing. People
 * are made to leave only afterwards, so that they are still among the visitors who are told why.
 */
import type { Seat } from "../../../wire/room";
import type { Account } from "../accounts";
import { now } from "../clock";
import { Refusal } from "../Refusal";
import { change, type Edit } from "./change";
import { setGame } from "./plays";
import type { Room } from "./Room";
import { rooms } from "./rooms";
import { freeSeat } from "./seats";
import { leave } from "./visits";

/**
 * The fields that each operation overwrites on a seat. The timer stores its end in whole seconds:
 * 5 minutes give the current second plus 300, 0 minutes give 0.
 */
const operations = new Map<string, (minutes: number) => Partial<Seat>>([
  ["lockMic", () => ({ lock: 1 })],
  ["unlockMic", () => ({ lock: 0 })],
  ["forbiddenMic", () => ({ forbidden: 1 })],
  ["unforbiddenMic", () => ({ forbidden: 0 })],
  ["package-clear", () => ({ package: 0 })],
  ["timer", (minutes) => ({ counter: minutes && Math.floor(now() / 1000) + minutes * 60 })],
]);

interface Order {
  op: string;
  position: number;
  minutes?: number;
}

/** What managers do to a seat, taken or not. Who sits on one that closes has to stand up. */
export function opMic(room: Room, by: Account, { op, position, minutes = 0 }: Order) {
  const operation = operations.get(op);
  const seat = room.list[position];
  if (!operation || !seat) throw new Refusal("不支持的操作");
  // Read before the edit, because freeing the seat may change who is on it, and the returned
  // operation must name the person affected.
  const { uid } = seat;
  const edit: Edit = () => {
    if (op === "lockMic") freeSeat(room, uid);
    Object.assign(seat, operation(minutes));
    if (op === "lockMic" || op === "forbiddenMic") return { op, uid };
  };
  // Setting a timer takes only the right of an admin, the other operations that of a superadmin.
  change(room, edit, by, op === "timer" ? "admin" : "superadmin");
}

/** Out, and not in again for a while. */
export function kickout(room: Room, by: Account, uid: number, seconds: number) {
  if (uid === room.owner.uid) throw new Refusal("不能把房主踢出房间");
  const edit: Edit = () => {
    room.banned.set(uid, now() + seconds * 1000);
    room.admitted.delete(uid);
    return { op: "kickout", uid };
  };
  change(room, edit, by, "superadmin");
  // Somebody who is in another room, or in none, is banned here but not pulled out of where he is.
  if (rooms.of(uid) === room) leave(uid);
}

export function setClosed(room: Room, by: Account, closed: boolean) {
  // A closing by the house binds the owner too: he can neither lift it nor replace it with his
  // own.
  if (room.closed === "house") throw new Refusal("你的聊天室已经被关闭，请联系在线客服解决");
  if (closed) shut(room, "owner", by);
  else change(room, () => void (room.closed = false), by, "superadmin");
}

/** Everybody has to go. The house may do it to any room. */
export function shut(room: Room, closed: "owner" | "house", by?: Account) {
  const edit: Edit = () => {
    room.closed = closed;
    return { op: "close" };
  };
  change(room, edit, by, "superadmin");
  // Loops over a copy of the keys, since leaving may remove entries from `visitors` meanwhile.
  for (const uid of [...room.visitors.keys()]) leave(uid);
  setGame(room, room.game);
}
