import type { SlotValues } from "../../world/texts";
import { hasRoomPurview, type Room } from "./Room";
import { rooms } from "./rooms";

/** Nobody speaks to the owner of a room, or as its owner, as if he were somebody else, and only guests are welcomed. */
export function rolesIn(room: Room | undefined, who: number, to: number): SlotValues {
  const is = (uid: number, purview: "createor" | "admin") => room !== undefined && hasRoomPurview(room, uid, purview);
  return {
    ...((is(who, "createor") || is(to, "createor")) && { 房主: undefined }),
    ...((is(who, "admin") || is(to, "admin")) && { 管理: undefined }),
    ...(is(to, "admin") && { 欢迎: undefined, 第一次来: undefined }),
  };
}

/** What somebody can tell another one of rooms, outside of them: where anybody may visit him, and where they both are. */
export function roomFacts(uid: number, to: number): SlotValues {
  const room = rooms.seenOf(uid);
  const name = room?.config.name;
  const shared = room === rooms.seenOf(to) ? room : undefined;
  return { 房: room?.password ? undefined : name, 同房: shared?.config.name, ...rolesIn(shared, uid, to) };
}
