import { clock } from "../../../base/clock";
import { Config } from "../../../base/phone/Config";
import { platform } from "../../../base/phone/platform";
import { toBool, toList } from "../../../base/read";
import { MethodChannel } from "../../../device/channel";
import { R } from "../R";
import { isUsed, lockedSinceKey } from "./isUsed";
import { promptTexts } from "./promptTexts";

const channel = new MethodChannel("local_auth");

/** The kinds of biometrics that are set up on this device. */
const availableBiometrics = async () => toList(await channel.invokeMethod("getAvailableBiometrics"));

/** The lock of an account. Each account of this device may have its own, which stays after a logout. */
export const LocalAuth = {
  isUsed,
  used: (uid: number) => Config.set(lockedSinceKey(uid), `${clock.now}`),
  removeBio: (uid: number) => Config.delete(lockedSinceKey(uid)),

  canUseBioLogin: async () => platform !== "android" && (await availableBiometrics()).length > 0,

  /** Whether the user has proved his identity. Any error counts as no. */
  async authBio(): Promise<boolean> {
    try {
      const texts = { reason: R.string("setting_vaild_to_login"), ...promptTexts[platform] };
      return toBool(await channel.invokeMethod("authenticate", texts));
    } catch (error) {
      console.warn("Neither finger nor face", error);
      return false;
    }
  },

  /** The name of the lock; undefined if it cannot be offered here. */
  async bioLoginTitle(): Promise<string | undefined> {
    const kinds = platform === "android" ? [] : await availableBiometrics();
    if (!kinds.length) return undefined;
    return R.string(kinds.includes("face") ? "setting_face_id_login" : "setting_fingerprint_login");
  },
};
