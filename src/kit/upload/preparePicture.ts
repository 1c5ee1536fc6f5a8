import { R } from "../../base/R";
import { shrinkPicture } from "../../device/shrinkPicture";

/** This browser knows no such picture. */
export class Unreadable extends Error {}

/** A chosen picture as it travels. Shrunk, a GIF would stand still. */
export const preparePicture = async (file: Blob): Promise<Blob> =>
  file.type === "image/gif"
    ? file
    : shrinkPicture(file, 1080).catch(() => {
        throw new Unreadable(R.string("select_photo_error_retry"));
      });
