import type { Facts } from "../chat/texts";
import { rooms } from "./rooms";

/** What somebody can tell another one of rooms, outside of them: where anybody may visit him, and where they both are. */
export function roomFacts(uid: number, to: number): Facts {
  const room = rooms.seenOf(uid);
  const name = room?.config.name;
  return { 房: room?.password ? undefined : name, 同房: room && room === rooms.seenOf(to) ? name : undefined };
}
