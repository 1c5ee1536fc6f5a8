import { storageUrl } from "../../../base/media/imageUrl";

/** A gift at rest, or what it has turned into when it comes to who gets it. */
export const flyingPicture = (id: number, hasTurned = false) => storageUrl(`static/gift/${id}.${hasTurned ? "e" : "s"}.png`);
