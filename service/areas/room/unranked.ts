import { persistentMap } from "../../world/kept";

/** Hidden users by the number of a room, or of a ranking across all rooms. */
const unranked = persistentMap<number, Map<number, true>>("unranked");

/** Whether the user is hidden in the rankings of this room, or in this ranking across all rooms. */
export const isHiddenFromRanking = (place: number, uid: number) => unranked.get(place)?.has(uid) ?? false;

export function hideFromRanking(place: number, uid: number, hides: boolean) {
  if (hides) unranked.getOrCreateMap(place).set(uid, true);
  else unranked.getOrCreateMap(place).delete(uid);
}

export function showInAllRankings(uid: number) {
  for (const hidden of unranked.values()) hidden.delete(uid);
}
