import type { Account } from "../../world/accounts";
import { keepRoom } from "./kept";
import { isSeen, type Room } from "./Room";
import { rooms } from "./rooms";
import { tellOnline } from "./tell";

/** Nobody in a room sees who has hidden there. */
export function hideIn(room: Room, uid: number) {
  const wasSeen = isSeen(room, uid);
  room.hidden.add(uid);
  keepRoom(room);
  if (wasSeen) tellOnline(room);
}

export function showIn(room: Room, uid: number) {
  if (!room.hidden.delete(uid)) return;
  keepRoom(room);
  if (isSeen(room, uid)) tellOnline(room);
}

export function showInRooms(uid: number) {
  for (const room of rooms.all.values()) showIn(room, uid);
}

/** An emperor who has hidden in one room comes into all others unseen. */
export function hideOnEntry(room: Room, { uid, title }: Account) {
  if (title >= 5 && [...rooms.all.values()].some(({ hidden }) => hidden.has(uid))) hideIn(room, uid);
}
