import { now } from "../../world/clock";
import { shuffled } from "../../world/shuffled";
import type { Room } from "./Room";

/** By user and room number: when the user left the room. The room that he left last is at the end. */
const left = new Map<number, Map<number, number>>();
const lately = 10 * 60_000;

function leftLately(uid: number): Map<number, number> {
  return new Map([...(left.get(uid) ?? [])].filter(([, at]) => now() - at < lately));
}

export function noteLeft(uid: number, { config }: Room) {
  const known = leftLately(uid);
  known.delete(config.rid);
  left.set(uid, known.set(config.rid, now()));
}

export const hasJustLeft = (uid: number, { config }: Room) => [...leftLately(uid).keys()].at(-1) === config.rid;

/**
 * Rooms to lead a user to: first those in which he has not been lately, the best ones first, then those that he left
 * longest ago. Never the one that he has just left.
 */
export function suggestedRooms(uid: number, rooms: readonly Room[], worthOf: (room: Room) => number = () => 0): Room[] {
  const known = leftLately(uid);
  const leftAt = ({ config }: Room) => known.get(config.rid) ?? 0;
  return shuffled(rooms)
    .filter((room) => !hasJustLeft(uid, room))
    .sort((one, other) => leftAt(one) - leftAt(other) || worthOf(other) - worthOf(one));
}
