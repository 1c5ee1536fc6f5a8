import { Config, setting } from "../../../base/phone/Config";

/** When this account put the lock on this device. */
export const lockedSince = (uid: number) => setting(`LocalAuth.${uid}`, { of: "phone", secret: false });

/** Asked at each start, so it stands apart from the lock itself. */
export const isUsed = (uid: number) => Config.getInt(lockedSince(uid)) > 0;
