import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { dropFile } from "../../world/files";
import { persistentMap } from "../../world/kept";
import { refreshShownProfile } from "../room/refreshShownProfile";

/** New avatars in review, with the earlier ones. Others see the new one at once. */
const reviews = persistentMap<number, { before: string; at: number }>("faceReviews");
const review = 30_000;

export function changeAvatar(me: Account, icon: string) {
  reviews.set(me.uid, { before: me.icon, at: now() });
  me.icon = icon;
  refreshShownProfile(me);
}

export const isAvatarInReview = (uid: number) => (reviews.get(uid)?.at ?? 0) + review > now();

/** Rejects a new avatar and restores the earlier one. */
export function rejectAvatar(uid: number) {
  const me = accounts.get(uid);
  if (!me || !isAvatarInReview(uid)) return;
  const refused = me.icon;
  me.icon = reviews.get(uid)?.before ?? "";
  reviews.delete(uid);
  if (me.icon !== refused) dropFile(refused, uid);
  refreshShownProfile(me);
}
