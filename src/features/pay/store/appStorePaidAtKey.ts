import { setting } from "../../../base/phone/Config";

/** When a purchase in the phone's store was paid, in milliseconds. Stored while a purchase waits to be credited. */
export const appStorePaidAtKey = setting("pay.iap.dateline", { of: "phone", secret: false });
