import { setting } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";

/** When somebody paid in the phone's store, in milliseconds. There while a purchase waits to be credited. */
export const paidAt = setting("pay.iap.dateline", { of: "phone", secret: false });
/** What the user wanted there last. His page may be gone before the store has answered. */
export const paidFor = () => setting(`pay.iap.product:${Session.uid}`, { of: "phone", secret: false });
