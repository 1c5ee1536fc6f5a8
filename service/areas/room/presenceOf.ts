import { accountRelations } from "../../world/accountRelations";
import type { Account } from "../../world/accounts";
import { presence } from "../../world/presence";
import { type Room, seatOf } from "./Room";
import { rooms } from "./rooms";

/** Who sits beside a boss serves him. */
function isServing(uid: number) {
  const room = rooms.of(uid);
  const boss = room?.config.types === "order" ? room.list.at(-1)?.uid : 0;
  return !!room && !!boss && boss !== uid && !!seatOf(room, uid);
}

/** Of two who parted neither learns where the other one is: then it is 0, who is nowhere. */
export const uidUnlessBlocked = (me: Account | undefined, uid: number) =>
  me && accountRelations.isEitherBlocked(me.uid, uid) ? 0 : uid;

/** Whom of a room's people somebody is told of. Who is there himself sees them anyway. */
export const isToldIn =
  ({ visitors }: Room, me: Account) =>
  (uid: number) =>
    visitors.has(me.uid) || uidUnlessBlocked(me, uid) > 0;

export const presenceOf = (uid: number) => ({
  service_busy: Number(isServing(uid)),
  online_status: Number(!presence.isOnline(uid)),
  online_dateline: Math.floor(presence.lastSeen(uid) / 1000),
  online_dateline_diff: presence.lastSeenAgo(uid),
});
