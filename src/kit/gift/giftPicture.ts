import { storageUrl } from "../../base/media/imageUrl";

export const giftPicture = (id: number) => storageUrl(`static/gift/${id}.png`);
