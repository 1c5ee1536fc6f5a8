import { Config } from "../../../base/phone/Config";

declare module "../../../base/phone/Config" {
  interface Settings {
    /** When this account put the lock on this device. */
    [since: `LocalAuth.${number}`]: string;
  }
}

/** Asked at each start, so it stands apart from the lock itself. */
export const isUsed = (uid: number) => Config.getInt(`LocalAuth.${uid}`) > 0;
