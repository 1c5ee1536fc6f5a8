import { storageUrl } from "../../base/media/imageUrl";

export const giftPictureUrl = (id: number) => storageUrl(`static/gift/${id}.png`);
