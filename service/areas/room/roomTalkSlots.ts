import type { SlotValues } from "../../world/texts";
import { rooms } from "./rooms";

/** Slots for talk outside of rooms: the room of `uid` if it has no password, and the room that both users are in. */
export function roomTalkSlots(uid: number, to: number): SlotValues {
  const room = rooms.seenOf(uid);
  const name = room?.config.name;
  const shared = room === rooms.seenOf(to) ? room : undefined;
  return { 房: room?.password ? undefined : name, 同房: shared?.config.name };
}
