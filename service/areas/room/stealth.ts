import type { Account } from "../../world/accounts";
import { saveRoom } from "./kept";
import { isVisitorVisible, type Room } from "./Room";
import { rooms } from "./rooms";
import { tellOnline } from "./tell";

/** Hides a user from all others in a room. */
export function hideInRoom(room: Room, uid: number) {
  const wasSeen = isVisitorVisible(room, uid);
  room.hidden.add(uid);
  saveRoom(room);
  if (wasSeen) tellOnline(room);
}

export function unhideInRoom(room: Room, uid: number) {
  if (!room.hidden.delete(uid)) return;
  saveRoom(room);
  if (isVisitorVisible(room, uid)) tellOnline(room);
}

export function unhideInAllRooms(uid: number) {
  for (const room of rooms.all.values()) unhideInRoom(room, uid);
}

/** Hides an emperor (the highest title) who enters a room, if he is already hidden in another one. */
export function hideOnEntry(room: Room, { uid, title }: Account) {
  if (title >= 5 && [...rooms.all.values()].some(({ hidden }) => hidden.has(uid))) hideInRoom(room, uid);
}
