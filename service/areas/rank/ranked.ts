import { type HideableRanking, hideableRankings } from "../../../wire/ranks";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { isUnlistedRoom } from "../room/Room";
import { rooms } from "../room/rooms";
import { isHiddenFromRanking } from "../room/unranked";

/** Finds users for a ranking. Leaves out closed accounts, and those who hide there from others. */
export const rankedAccountFinder = (place?: HideableRanking, viewer?: Account) => (uid: number) => {
  const who = accounts.get(uid);
  if (!who || isClosed(who)) return undefined;
  return place && who !== viewer && isHiddenFromRanking(hideableRankings[place], uid) ? undefined : who;
};

/** A room as strangers may see it. Hidden and closed ones stay unnamed. */
export function publicRoomOf(rid: number) {
  const room = rooms.all.get(rid);
  return room && !room.closed && !isUnlistedRoom(room) ? { rid, rname: room.config.name } : { rid: 0, rname: "" };
}
