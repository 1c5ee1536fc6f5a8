import { setting } from "../../../base/phone/Config";

/** When somebody paid in the phone's store, in milliseconds. There while a purchase waits to be credited. */
export const storePaidAtKey = setting("pay.iap.dateline", { of: "phone", secret: false });
