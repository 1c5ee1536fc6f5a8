import { R } from "../../../base/R";
import { Unreadable } from "../../../kit/upload/preparePicture";

/** How wide and high a picture is. Its head tells, long before a phone has decoded all of it. */
export async function sizeOf(file: Blob): Promise<{ w: number; h: number }> {
  const picture = new Image();
  picture.src = URL.createObjectURL(file);
  await new Promise((done, fail) => {
    picture.onload = done;
    picture.onerror = () => fail(new Unreadable(R.string("select_photo_error_retry")));
  }).finally(() => URL.revokeObjectURL(picture.src));
  return { w: picture.naturalWidth, h: picture.naturalHeight };
}
