import { storageUrl } from "../../../base/media/imageUrl";

/** The picture of a gift at rest, or of what it has turned into when it reaches its receiver. */
export const flyingPicture = (id: number, hasTurned = false) => storageUrl(`static/gift/${id}.${hasTurned ? "e" : "s"}.png`);
