import type { Room } from "./Room";
import { giversOf, giversOfMonth, weeklyTipRanking } from "./tips";
import { isHiddenFromRanking } from "./unranked";

/** A user's places among those who gave most in a room, 0 for none. Undefined if he or the room hides them. */
export function giverRanksIn({ config }: Room, uid: number) {
  const { rid, display_rank } = config;
  if (!display_rank || isHiddenFromRanking(rid, uid)) return undefined;
  const placeOf = (givers: { uid: number }[]) =>
    givers.filter((giver) => !isHiddenFromRanking(rid, giver.uid)).findIndex((giver) => giver.uid === uid) + 1;
  return {
    top_week: placeOf(weeklyTipRanking(rid, "from")),
    top_month: placeOf(giversOfMonth(rid)),
    top: placeOf(giversOf(rid)),
  };
}
