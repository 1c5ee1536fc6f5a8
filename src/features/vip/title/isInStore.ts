import { platform } from "../../../base/phone/platform";
import { Util } from "../../../base/phone/System";

/** Titles are sold by the phone's store: only the first one, and at the store's own price. */
export const isInStore = () => platform === "ios" || Util.isVerify;
