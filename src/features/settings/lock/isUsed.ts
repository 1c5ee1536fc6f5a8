import { Config, setting } from "../../../base/phone/Config";

/** The setting that stores when the account's lock was turned on, in milliseconds. Missing without a lock. */
export const lockedSinceKey = (uid: number) => setting(`LocalAuth.${uid}`, { of: "phone", secret: false });

/** Whether the account has a lock. Needed at each start, so it is separate from `LocalAuth`. */
export const isUsed = (uid: number) => Config.getInt(lockedSinceKey(uid)) > 0;
