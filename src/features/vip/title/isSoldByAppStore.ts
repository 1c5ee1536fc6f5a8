import { platform } from "../../../base/phone/platform";
import { Util } from "../../../base/phone/Util";

/** Titles are sold by the phone's store: only the first one, and at the store's own price. */
export const isSoldByAppStore = () => platform === "ios" || Util.isVerify;
