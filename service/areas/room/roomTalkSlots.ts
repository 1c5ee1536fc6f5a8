import type { SlotValues } from "../../world/texts";
import { hasRoomPurview, type Room } from "./Room";
import { rooms } from "./rooms";

/** Slots that exclude texts which do not fit the users' ranks, such as a welcome for the room's owner. */
export function roomRankSlots(room: Room | undefined, who: number, to: number): SlotValues {
  const is = (uid: number, purview: "createor" | "admin") => room !== undefined && hasRoomPurview(room, uid, purview);
  return {
    ...((is(who, "createor") || is(to, "createor")) && { 房主: undefined }),
    ...((is(who, "admin") || is(to, "admin")) && { 管理: undefined }),
    ...(is(to, "admin") && { 欢迎: undefined, 第一次来: undefined }),
  };
}

/** Slots for talk outside of rooms: the room of `uid` if it has no password, and the room that both users are in. */
export function roomTalkSlots(uid: number, to: number): SlotValues {
  const room = rooms.seenOf(uid);
  const name = room?.config.name;
  const shared = room === rooms.seenOf(to) ? room : undefined;
  return { 房: room?.password ? undefined : name, 同房: shared?.config.name, ...roomRankSlots(shared, uid, to) };
}
