import { shrinkForSending } from "../../device/shrinkForSending";
import { R } from "../R";

/** Thrown when this browser cannot read a picture. */
export class UnreadablePictureError extends Error {}

export const preparePicture = (file: Blob): Promise<Blob> =>
  shrinkForSending(file).catch(() => {
    throw new UnreadablePictureError(R.string("select_photo_error_retry"));
  });
