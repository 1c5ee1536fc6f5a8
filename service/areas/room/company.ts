import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { seededRandom } from "../../world/seededRandom";
import { isBanned } from "./bans";
import { findFreeSeat, hasRoomPurview, mustSit, type Room } from "./Room";
import { rooms } from "./rooms";

const luck = seededRandom("company");

export const hasRealPeople = ({ visitors }: Room) => [...visitors.values()].some(({ who }) => !who.simulated);

/** How long the guests of a real host wait for him, in milliseconds: he may have lost his connection. */
export const hostReturnMs = 5 * 60_000;
const lastSeen = new WeakMap<Room, number>();
/** Notes that a real user is in the room now. */
export const noteRealUser = (room: Room) => void lastSeen.set(room, now());
/** How long no real user has been in the room, in milliseconds. */
export const msWithoutRealUsers = (room: Room) => now() - (lastSeen.get(room) ?? 0);
export const awaitsHost = (room: Room) => !room.owner.simulated && msWithoutRealUsers(room) < hostReturnMs;

/** Whether a simulated person is free to come to this room. He does not leave his own room, a real user's room or a game. */
export function isBotFreeFor(room: Room, { uid, simulated }: Account) {
  const other = rooms.of(uid);
  const isElsewhere = other !== room && other?.owner.uid !== uid && other?.owner.simulated !== false && !other?.play;
  return simulated && isElsewhere && !isBanned(room.config.rid, uid);
}

/** Whether a simulated person is in a game or with a real user, so that he neither goes home nor visits others. */
export function isBotEngaged({ uid }: Account, from?: Room) {
  const other = rooms.of(uid);
  return other !== undefined && other !== from && (other.play !== undefined || hasRealPeople(other) || awaitsHost(other));
}

/** Whether a simulated person can accept an invitation now. A host may leave his own room for it. */
export function canBotVisit(room: Room | undefined, uid: number, by: number): boolean {
  const who = accounts.get(uid);
  if (!room || !who || room.closed || isBanned(room.config.rid, uid) || isBotEngaged(who, room)) return false;
  const isLetIn = !room.password || hasRoomPurview(room, by, "admin");
  return isLetIn && (!mustSit(room, uid) || findFreeSeat(room) !== undefined);
}

/** Finds a simulated visitor for a room, if possible one in no room, else one from a room without real users. */
export function findBotVisitor(room: Room, isWelcome: (uid: number) => boolean = () => true): Account | undefined {
  const isFree = (who: Account) => isBotFreeFor(room, who) && !rooms.all.has(who.uid) && isWelcome(who.uid);
  const free = [...accounts.all.values()].filter(isFree);
  const idle = free.filter(({ uid }) => !rooms.of(uid));
  const isMissed = (other: Room | undefined) => other !== undefined && hasRealPeople(other);
  return luck.pickFrom(idle.length ? idle : free.filter(({ uid }) => !isMissed(rooms.of(uid))));
}
