import { now } from "../../world/clock";
import type { Room } from "./Room";

type Guard = Room["guards"][number];

/** In milliseconds. So long does a payment last, also for who guards a person. */
export const guardTerm = 7 * 86_400_000;

/** Those whose time is not over, the highest first. */
export const guardsIn = ({ guards }: Room) =>
  guards.filter(({ until }) => until > now()).sort((one, other) => one.level - other.level);

/** Somebody has a guard's seat beside a host from now on. */
export function becomeGuard(room: Room, uid: number, to: number, level: Guard["level"]) {
  const isSame = (guard: Guard) => guard.uid === uid && guard.to === to && guard.level === level;
  const until = Math.max(room.guards.find(isSame)?.until ?? 0, now()) + guardTerm;
  room.guards = [...guardsIn(room).filter((guard) => !isSame(guard)), { uid, to, level, until }];
}

/** The best that somebody is here, or 0. */
export const guardLevel = (room: Room, uid: number) => guardsIn(room).find((guard) => guard.uid === uid)?.level ?? 0;

export const daysLeft = ({ until }: { until: number }) => `${Math.ceil((until - now()) / 86_400_000)}天`;

/** What somebody is to a host in this room, and for how long. */
export const guardsFor = (room: Room, uid: number, to: number) =>
  guardsIn(room)
    .filter((guard) => guard.uid === uid && guard.to === to)
    .map((guard) => ({ position: guard.level, diff: daysLeft(guard) }));
