import { now } from "../../world/clock";
import { persistentMap } from "../../world/kept";

/** The time of a ban, in milliseconds. */
interface Ban {
  since: number;
  until: number;
}

const bans = persistentMap<number, Map<number, Ban>>("bans");

export const isBanned = (rid: number, uid: number) => (bans.get(rid)?.get(uid)?.until ?? 0) > now();

/** Bans a user. An earlier ban that lasts longer stays, as two managers may ban him at the same time. */
export function ban(rid: number, uid: number, seconds: number) {
  const room = bans.getOrCreateMap(rid);
  const until = now() + seconds * 1000;
  if (until > (room.get(uid)?.until ?? 0)) room.set(uid, { since: now(), until });
}

export const unban = (rid: number, uid: number) => bans.getOrCreateMap(rid).delete(uid);

/** Current bans of a room, the newest first. Deletes those that are over. */
export function bansOf(rid: number) {
  for (const uid of bans.get(rid)?.keys() ?? []) if (!isBanned(rid, uid)) unban(rid, uid);
  return [...(bans.get(rid) ?? [])].map(([uid, ban]) => ({ uid, ...ban })).sort((a, b) => b.since - a.since);
}
