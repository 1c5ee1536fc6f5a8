import { clock } from "../../../base/clock";
import { Config } from "../../../base/phone/Config";
import { platform } from "../../../base/phone/platform";
import { toBool, toList } from "../../../base/read";
import { MethodChannel } from "../../../device/channel";
import { R } from "../R";
import { isUsed, lockedSince } from "./isUsed";
import { promptTexts } from "./promptTexts";

const channel = new MethodChannel("local_auth");

/** The kinds that somebody has taught this device. */
const availableBiometrics = async () => toList(await channel.invokeMethod("getAvailableBiometrics"));

/** Each account of this device may have its own lock, which outlives its logins. */
export const LocalAuth = {
  isUsed,
  used: (uid: number) => Config.set(lockedSince(uid), `${clock.now}`),
  removeBio: (uid: number) => Config.delete(lockedSince(uid)),

  canUseBioLogin: async () => platform !== "android" && (await availableBiometrics()).length > 0,

  /** Whatever goes wrong, the user has not shown that it is he. */
  async authBio(): Promise<boolean> {
    try {
      const texts = { reason: R.string("setting_vaild_to_login"), ...promptTexts[platform] };
      return toBool(await channel.invokeMethod("authenticate", texts));
    } catch (error) {
      console.warn("Neither finger nor face", error);
      return false;
    }
  },

  /** Names the lock; without one it cannot be offered here. */
  async bioLoginTitle(): Promise<string | undefined> {
    const kinds = platform === "android" ? [] : await availableBiometrics();
    if (!kinds.length) return undefined;
    return R.string(kinds.includes("face") ? "setting_face_id_login" : "setting_fingerprint_login");
  },
};
