import { setting } from "../../../base/phone/Config";

/**
 * The account that has still to close the page of interests, and gets its
 * present then. Stored, so that a reload does not cost it that.
 */
export const pendingInterestsKey = setting("profile.interests", { of: "phone", secret: false });
