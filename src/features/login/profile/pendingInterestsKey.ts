import { setting } from "../../../base/phone/Config";

/** Who has still to close the page of interests, and gets his present then: a reload in its midst must not cost him that. */
export const pendingInterestsKey = setting("profile.interests", { of: "phone", secret: false });
