import { mountOf } from "./bags";
import { giftArchive } from "./giftArchives";

/** The mount of a user, whose animation plays for everyone when he enters a room. */
export function entryAnimationOf(uid: number) {
  const mount = mountOf(uid);
  return mount && { id: mount.id, type: "fullscreen", size: giftArchive(mount).length };
}
