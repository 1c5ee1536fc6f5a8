import { type Hideout, hideableRankings } from "../../../wire/ranks";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { isUnlistedRoom } from "../room/Room";
import { rooms } from "../room/rooms";
import { isHiddenFromRanking } from "../room/unranked";

/** Finds people for a ranking: whoever hides in it, or has left the house, is not there for others. */
export const rankedIn = (place?: Hideout, viewer?: Account) => (uid: number) => {
  const who = accounts.get(uid);
  if (!who || isClosed(who)) return undefined;
  return place && who !== viewer && isHiddenFromRanking(hideableRankings[place], uid) ? undefined : who;
};

/** Where something happened, as strangers may know it. */
export function placeOf(rid: number) {
  const room = rooms.all.get(rid);
  return room && !room.closed && !isUnlistedRoom(room) ? { rid, rname: room.config.name } : { rid: 0, rname: "" };
}
