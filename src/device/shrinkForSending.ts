import { shrinkPicture } from "./shrinkPicture";

/** In bytes. The service keeps only the first frame of a heavier one. */
const heaviest = 3 << 20;

/** Reads the flag for an animation in the head of a WebP, which is how the service stores all that moves. */
async function isMovingWebp(file: Blob) {
  const head = new Uint8Array(await file.slice(0, 21).arrayBuffer());
  return String.fromCharCode(...head.subarray(8, 16)) === "WEBPVP8X" && ((head[20] ?? 0) & 2) > 0;
}

/** A chosen picture as it leaves the phone: in the size of one. What moves leaves as it is, because it would stand still. */
export async function shrinkForSending(file: Blob): Promise<Blob> {
  const moves = file.type === "image/gif" || (file.size <= heaviest && (await isMovingWebp(file)));
  return moves ? file : shrinkPicture(file, 1080);
}
