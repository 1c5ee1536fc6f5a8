import { maxAnimationBytes } from "../../wire/maxAnimationBytes";
import { shrinkPicture } from "./shrinkPicture";

/** Reads the animation flag in the header of a WebP, the format in which the service stores animations. */
async function isMovingWebp(file: Blob) {
  const head = new Uint8Array(await file.slice(0, 21).arrayBuffer());
  return String.fromCharCode(...head.subarray(8, 16)) === "WEBPVP8X" && ((head[20] ?? 0) & 2) > 0;
}

/** Shrinks a chosen picture before it is sent. Animations stay as they are, or else they would stand still. */
export async function shrinkForSending(file: Blob): Promise<Blob> {
  const moves = file.type === "image/gif" || (file.size <= maxAnimationBytes && (await isMovingWebp(file)));
  return moves ? file : shrinkPicture(file, 1080);
}
