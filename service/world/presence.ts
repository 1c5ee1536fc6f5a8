import { accounts } from "./accounts";
import { now } from "./clock";
import { kept, lasting } from "./kept";
import { ago } from "./times";

/** The voice room that somebody is in. */
export interface Whereabouts {
  rid: number;
  icon: string;
  /** A word for the badge, such as the kind of room. */
  prefix: string;
}

const seen = new Map<number, number>();
/** The same to ten minutes, for after a restart: phones ask for something all the time. */
const noted = kept<number, number>("lastSeen");
const tenMinutes = 600_000;
const rooms = new Map<number, Whereabouts>();
const hearers: ((uid: number) => void)[] = [];

/** Who is there, and where. Requests and sockets note it, lists of people show it. */
export const presence = {
  see(uid: number) {
    seen.set(uid, now());
    if (now() - (noted.get(uid) ?? 0) > tenMinutes) lasting(() => noted.set(uid, now()));
  },
  /** He himself looks at the app or writes: a phone also asks for things while its owner sleeps. */
  look(uid: number) {
    for (const hear of hearers) hear(uid);
  },
  onLook: (hear: (uid: number) => void) => void hearers.push(hear),
  isOnline(uid: number) {
    if (accounts.get(uid)?.simulated) return rooms.has(uid) || uid % 3 > 0;
    return now() - (seen.get(uid) ?? Number.NEGATIVE_INFINITY) < 120_000;
  },
  /** In milliseconds; 0 for who was never here. Simulated people were here a while ago. */
  lastSeen(uid: number) {
    if (accounts.get(uid)?.simulated) return now() - (presence.isOnline(uid) ? 0 : (uid % 47) * 600_000);
    return seen.get(uid) ?? noted.get(uid) ?? 0;
  },
  /** The same as lists show it; nothing for who was never here. */
  lastSeenAgo(uid: number) {
    const at = presence.lastSeen(uid);
    return at ? ago(now() - at) : "";
  },
  enter: (uid: number, room: Whereabouts) => void rooms.set(uid, room),
  leave: (uid: number) => void rooms.delete(uid),
  roomOf: (uid: number) => rooms.get(uid),
};
