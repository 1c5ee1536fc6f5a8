import { now } from "../../world/clock";
import type { Room } from "./Room";

type Guard = Room["guards"][number];

/** How long the paid rank of a guard lasts, in a room or for a person, in milliseconds. */
export const guardTerm = 7 * 86_400_000;

/** Guards whose term has not expired, the highest level first. */
export const guardsIn = ({ guards }: Room) =>
  guards.filter(({ until }) => until > now()).sort((one, other) => one.level - other.level);

/** Gives a user the right to a guard's seat beside the host `to`, or extends it. */
export function becomeGuard(room: Room, uid: number, to: number, level: Guard["level"]) {
  const isSame = (guard: Guard) => guard.uid === uid && guard.to === to && guard.level === level;
  const until = Math.max(room.guards.find(isSame)?.until ?? 0, now()) + guardTerm;
  room.guards = [...guardsIn(room).filter((guard) => !isSame(guard)), { uid, to, level, until }];
}

/** The user's highest level as a guard in this room, or 0. */
export const guardLevel = (room: Room, uid: number) => guardsIn(room).find((guard) => guard.uid === uid)?.level ?? 0;

export const daysLeftText = ({ until }: { until: number }) => `${Math.ceil((until - now()) / 86_400_000)}天`;

/** The user's levels as a guard of one host in this room, with the days left. */
export const guardsFor = (room: Room, uid: number, to: number) =>
  guardsIn(room)
    .filter((guard) => guard.uid === uid && guard.to === to)
    .map((guard) => ({ position: guard.level, diff: daysLeftText(guard) }));
