import { setting } from "../../../base/phone/Config";

/** The new account that has yet to finish the interests page. Stored, so that it gets its present even after a reload. */
export const pendingInterestsKey = setting("profile.interests", { of: "phone", secret: false });
