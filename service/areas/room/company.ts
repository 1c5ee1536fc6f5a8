import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { seededRandom } from "../../world/seededRandom";
import { isBanned } from "./bans";
import { findFreeSeat, hasRoomPurview, mustSit, type Room } from "./Room";
import { rooms } from "./rooms";

const luck = seededRandom("company");

export const hasRealPeople = ({ visitors }: Room) => [...visitors.values()].some(({ who }) => !who.simulated);

/** So long, in milliseconds, the guests of a real host wait for him: his line may have broken. */
export const hostReturnMs = 5 * 60_000;
const lastSeen = new WeakMap<Room, number>();
/** Somebody real is there now. */
export const noteCompany = (room: Room) => void lastSeen.set(room, now());
/** How long nobody real has been there, in milliseconds. */
export const aloneFor = (room: Room) => now() - (lastSeen.get(room) ?? 0);
export const awaitsHost = (room: Room) => !room.owner.simulated && aloneFor(room) < hostReturnMs;

/** An order or a friend is worth leaving others for, but not one's own room, a game, or somebody real. */
export function isFreeFor(room: Room, { uid, simulated }: Account) {
  const other = rooms.of(uid);
  const isElsewhere = other !== room && other?.owner.uid !== uid && other?.owner.simulated !== false && !other?.play;
  return simulated && isElsewhere && !isBanned(room.config.rid, uid);
}

/** He is with somebody real, or in a game: nobody calls him home, and he follows no invitation. */
export function isBotEngaged({ uid }: Account, from?: Room) {
  const other = rooms.of(uid);
  return other !== undefined && other !== from && (other.play !== undefined || hasRealPeople(other) || awaitsHost(other));
}

/** Whether somebody simulated can follow an invitation now. For a friend a host leaves his own room. */
export function canVisit(room: Room | undefined, uid: number, by: number): boolean {
  const who = accounts.get(uid);
  if (!room || !who || room.closed || isBanned(room.config.rid, uid) || isBotEngaged(who, room)) return false;
  const isLetIn = !room.password || hasRoomPurview(room, by, "admin");
  return isLetIn && (!mustSit(room, uid) || findFreeSeat(room) !== undefined);
}

/** Somebody whom nobody real would miss, best from nowhere. */
export function findBotVisitor(room: Room, isWelcome: (uid: number) => boolean = () => true): Account | undefined {
  const isFree = (who: Account) => isFreeFor(room, who) && !rooms.all.has(who.uid) && isWelcome(who.uid);
  const free = [...accounts.all.values()].filter(isFree);
  const idle = free.filter(({ uid }) => !rooms.of(uid));
  const isMissed = (other: Room | undefined) => other !== undefined && hasRealPeople(other);
  return luck.pickFrom(idle.length ? idle : free.filter(({ uid }) => !isMissed(rooms.of(uid))));
}
