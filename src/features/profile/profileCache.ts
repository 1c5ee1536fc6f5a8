import { eventCenter } from "../../base/events";
import type { Profile } from "./profileApi";

const maxProfiles = 50;
const seen = new Map<number, Profile>();
eventCenter.addPermanentListener("event.logout", () => seen.clear());

/** The profiles that were opened last. They are shown at once, and refreshed meanwhile. */
export const profileCache = {
  get: (uid: number) => seen.get(uid),
  set(uid: number, profile: Profile) {
    seen.delete(uid);
    seen.set(uid, profile);
    const [oldest] = seen.keys();
    if (seen.size > maxProfiles && oldest !== undefined) seen.delete(oldest);
  },
};
