import type { Account } from "../../world/accounts";
import { keepRoom } from "./kept";
import type { Room } from "./Room";
import { rooms } from "./rooms";

/** Nobody in a room sees who has hidden there. */
export function hideIn(room: Room, uid: number) {
  room.hidden.add(uid);
  keepRoom(room);
}

export function showIn(room: Room, uid: number) {
  if (room.hidden.delete(uid)) keepRoom(room);
}

export function showInRooms(uid: number) {
  for (const room of rooms.all.values()) showIn(room, uid);
}

/** An emperor who has hidden in one room comes into all others unseen. */
export function hideOnEntry(room: Room, { uid, title }: Account) {
  if (title >= 5 && [...rooms.all.values()].some(({ hidden }) => hidden.has(uid))) hideIn(room, uid);
}
