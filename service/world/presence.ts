import { accounts } from "./accounts";
import { now } from "./clock";
import { persistentMap, withoutRollback } from "./kept";
import { timeAgo } from "./times";

/** The voice room that a user is in. */
export interface VisitedRoom {
  rid: number;
  icon: string;
  /** The text of the badge, such as the kind of room. */
  prefix: string;
}

const seen = new Map<number, number>();
/** When each user was last seen, accurate to ten minutes. Stored, unlike the exact time in `seen`. */
const noted = persistentMap<number, number>("lastSeen");
const tenMinutes = 600_000;
const rooms = new Map<number, VisitedRoom>();
const hearers: ((uid: number) => void)[] = [];
const plays: ((uid: number) => number | undefined)[] = [];
/** When the user's running game began. Shown in place of his last request, which would reveal who acts at night. */
const playsSince = (uid: number) => plays.map((since) => since(uid)).find((at) => at !== undefined);
const minute = 60_000;

/** The online state of each account, and its room. Requests and sockets update it, lists of people show it. */
export const presence = {
  see(uid: number) {
    seen.set(uid, now());
    if (now() - (noted.get(uid) ?? 0) > tenMinutes) withoutRollback(() => noted.set(uid, now()));
  },
  /** Called when the user himself looks at the app or writes. Other requests may come from a phone whose owner sleeps. */
  look(uid: number) {
    for (const listener of hearers) listener(uid);
  },
  onLook: (listener: (uid: number) => void) => void hearers.push(listener),
  /** Registers a function that tells since when a user has been playing a game. */
  onPlay: (since: (uid: number) => number | undefined) => void plays.push(since),
  isOnline(uid: number) {
    if (playsSince(uid) !== undefined) return true;
    if (accounts.get(uid)?.simulated) return rooms.has(uid) || uid % 3 > 0;
    return now() - (seen.get(uid) ?? Number.NEGATIVE_INFINITY) < 120_000;
  },
  /** In milliseconds, to the minute; 0: never seen. During a game it stays at the start of the game. */
  lastSeen(uid: number) {
    const { simulated } = accounts.get(uid) ?? {};
    const last = simulated ? now() - (presence.isOnline(uid) ? 0 : (uid % 47) * 600_000) : (seen.get(uid) ?? noted.get(uid) ?? 0);
    return Math.floor((playsSince(uid) ?? last) / minute) * minute;
  },
  /** The text for lists, such as "3 minutes ago"; empty if never seen. */
  lastSeenAgo(uid: number) {
    const at = presence.lastSeen(uid);
    return at ? timeAgo(now() - at) : "";
  },
  enter: (uid: number, room: VisitedRoom) => void rooms.set(uid, room),
  leave(uid: number) {
    if (playsSince(uid) !== undefined) seen.set(uid, now()); // or else others would see the time of his last request in the game
    rooms.delete(uid);
  },
  roomOf: (uid: number) => rooms.get(uid),
};
