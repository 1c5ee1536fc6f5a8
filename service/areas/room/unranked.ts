import { kept } from "../../world/kept";

/** By the number of a room, or of a ranking of the whole house. */
const unranked = kept<number, Map<number, true>>("unranked");

/** Somebody is shown to nobody else in these rankings. */
export const hidesIn = (place: number, uid: number) => unranked.get(place)?.has(uid) ?? false;

export function hideFromRanking(place: number, uid: number, hides: boolean) {
  if (hides) unranked.inner(place).set(uid, true);
  else unranked.inner(place).delete(uid);
}

export function showEverywhere(uid: number) {
  for (const hidden of unranked.values()) hidden.delete(uid);
}
