import { storageUrl } from "../../../base/media/imageUrl";

/** The still picture of a gift before its animation. With `hasTurned`: the one after it, for gifts that change their look. */
export const flyingPicture = (id: number, hasTurned = false) => storageUrl(`static/gift/${id}.${hasTurned ? "e" : "s"}.png`);
