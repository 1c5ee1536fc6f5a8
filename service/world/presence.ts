import { accounts } from "./accounts";
import { now } from "./clock";
import { persistentMap, withoutRollback } from "./kept";
import { timeAgo } from "./times";

/** The voice room that somebody is in. */
export interface VisitedRoom {
  rid: number;
  icon: string;
  /** A word for the badge, such as the kind of room. */
  prefix: string;
}

const seen = new Map<number, number>();
/** The same to ten minutes, for after a restart: phones ask for something all the time. */
const noted = persistentMap<number, number>("lastSeen");
const tenMinutes = 600_000;
const rooms = new Map<number, VisitedRoom>();
const hearers: ((uid: number) => void)[] = [];
const plays: ((uid: number) => number | undefined)[] = [];
/** When the running game of a player began, in milliseconds. His requests must not show: at night they tell who is awake. */
const playsSince = (uid: number) => plays.map((since) => since(uid)).find((at) => at !== undefined);
const minute = 60_000;

/** Who is there, and where. Requests and sockets note it, lists of people show it. */
export const presence = {
  see(uid: number) {
    seen.set(uid, now());
    if (now() - (noted.get(uid) ?? 0) > tenMinutes) withoutRollback(() => noted.set(uid, now()));
  },
  /** He himself looks at the app or writes: a phone also asks for things while its owner sleeps. */
  look(uid: number) {
    for (const listener of hearers) listener(uid);
  },
  onLook: (listener: (uid: number) => void) => void hearers.push(listener),
  /** Finds who plays, and since when. */
  onPlay: (since: (uid: number) => number | undefined) => void plays.push(since),
  isOnline(uid: number) {
    if (playsSince(uid) !== undefined) return true;
    if (accounts.get(uid)?.simulated) return rooms.has(uid) || uid % 3 > 0;
    return now() - (seen.get(uid) ?? Number.NEGATIVE_INFINITY) < 120_000;
  },
  /** In milliseconds, to the minute; 0 for who was never here. It stands still while somebody plays. */
  lastSeen(uid: number) {
    const { simulated } = accounts.get(uid) ?? {};
    const last = simulated ? now() - (presence.isOnline(uid) ? 0 : (uid % 47) * 600_000) : (seen.get(uid) ?? noted.get(uid) ?? 0);
    return Math.floor((playsSince(uid) ?? last) / minute) * minute;
  },
  /** The same as lists show it; nothing for who was never here. */
  lastSeenAgo(uid: number) {
    const at = presence.lastSeen(uid);
    return at ? timeAgo(now() - at) : "";
  },
  enter: (uid: number, room: VisitedRoom) => void rooms.set(uid, room),
  leave(uid: number) {
    if (playsSince(uid) !== undefined) seen.set(uid, now()); // else his last request would show now
    rooms.delete(uid);
  },
  roomOf: (uid: number) => rooms.get(uid),
};
