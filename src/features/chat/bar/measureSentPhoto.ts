/*
 * Reads a photo's size by loading it into an image element that is not shown, then works out the
 * reduced size.
 */
import { UnreadablePictureError } from "../../../base/media/preparePicture";
import { R } from "../../../base/R";

/** Width and height that a photo will have after sending, which scales it down. */
export async function measureSentPhoto(file: Blob): Promise<{ w: number; h: number }> {
  const picture = new Image();
  picture.src = URL.createObjectURL(file);
  await new Promise((done, fail) => {
    picture.onload = done;
    picture.onerror = () => fail(new UnreadablePictureError(R.string("select_photo_error_retry")));
  }).finally(() => URL.revokeObjectURL(picture.src));
  const { naturalWidth: width, naturalHeight: height } = picture;
  // The longer side is limited to 1080: 4000 x 3000 becomes 1080 x 810, while 800 x 600 stays, as
  // the scale never exceeds 1.
  const scale = Math.min(1, 1080 / Math.max(width, height));
  return { w: Math.round(width * scale), h: Math.round(height * scale) };
}
