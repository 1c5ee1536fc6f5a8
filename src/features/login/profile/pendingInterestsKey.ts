import { setting } from "../../../base/phone/Config";

/**
 * The account that has not closed the page of interests yet, after which it gets its present. Stored, so
 * that a reload does not cost it that.
 */
export const pendingInterestsKey = setting("profile.interests", { of: "phone", secret: false });
