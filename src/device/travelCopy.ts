import { shrinkPicture } from "./shrinkPicture";

/** A chosen picture as it leaves the phone: in the size of one. Shrunk, a GIF would stand still. */
export const travelCopy = async (file: Blob): Promise<Blob> => (file.type === "image/gif" ? file : shrinkPicture(file, 1080));
