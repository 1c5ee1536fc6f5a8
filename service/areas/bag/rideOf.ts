import { mountOf } from "./bags";
import { giftArchive } from "./giftArchives";

/** What somebody rides in on. Its animation plays on all screens when he comes in. */
export function rideOf(uid: number) {
  const mount = mountOf(uid);
  return mount && { id: mount.id, type: "fullscreen", size: giftArchive(mount).length };
}
