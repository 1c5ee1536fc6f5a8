import { accountRelations } from "../../world/accountRelations";
import type { Account } from "../../world/accounts";
import { presence } from "../../world/presence";
import { type Room, seatOf } from "./Room";
import { rooms } from "./rooms";

/** Whether the user sits in an order room while its buyer (on the last seat) is there, and so serves him. */
function isServing(uid: number) {
  const room = rooms.of(uid);
  const boss = room?.config.types === "order" ? room.list.at(-1)?.uid : 0;
  return !!room && !!boss && boss !== uid && !!seatOf(room, uid);
}

/** The uid, or 0 if one of the two has blocked the other: then neither learns where the other one is. */
export const uidUnlessBlocked = (me: Account | undefined, uid: number) =>
  me && accountRelations.isEitherBlocked(me.uid, uid) ? 0 : uid;

/** Whether a user may be told that another one is in the room. Visitors of the room see each other anyway. */
export const mayKnowVisitorsOf =
  ({ visitors }: Room, me: Account) =>
  (uid: number) =>
    visitors.has(me.uid) || uidUnlessBlocked(me, uid) > 0;

export const presenceOf = (uid: number) => ({
  service_busy: Number(isServing(uid)),
  online_status: Number(!presence.isOnline(uid)),
  online_dateline: Math.floor(presence.lastSeen(uid) / 1000),
  online_dateline_diff: presence.lastSeenAgo(uid),
});
