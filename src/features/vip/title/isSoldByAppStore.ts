import { platform } from "../../../base/phone/platform";
import { Util } from "../../../base/phone/Util";

/** Whether titles are sold by the phone's app store. Only the first title is, without our prices and coupons. */
export const isSoldByAppStore = () => platform === "ios" || Util.isVerify;
