import { platform } from "../../../base/phone/platform";
import { Util } from "../../../base/phone/Util";

/** Whether the phone's store sells the titles: only the first one, and at the store's own price. */
export const isSoldByAppStore = () => platform === "ios" || Util.isVerify;
