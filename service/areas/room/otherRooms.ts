import { now } from "../../world/clock";
import { shuffled } from "../../world/shuffled";
import type { Room } from "./Room";

const left = new Map<number, { rid: number; at: number }>();
export const noteLeft = (uid: number, { config }: Room) => void left.set(uid, { rid: config.rid, at: now() });

const lately = 10 * 60_000;

export function hasJustLeft(uid: number, { config }: Room) {
  const last = left.get(uid);
  return last?.rid === config.rid && now() - last.at < lately;
}

/** Whoever is led into a room comes to another one each time, and not to the one that he has just left. */
export const otherRooms = (uid: number, rooms: readonly Room[]) => shuffled(rooms).filter((room) => !hasJustLeft(uid, room));
