import sharp, { type Sharp } from "sharp";
import { maxAnimationBytes } from "../../wire/maxAnimationBytes";
import type { Account } from "../world/accounts";
import { fairQueue } from "../world/fairQueue";
import { Refusal } from "../world/Refusal";
import { hasTooManyParts } from "./hasTooManyParts";

/** The first bytes of the formats that phones send. Others may take minutes to draw, even a small SVG. */
const photo = /^(\xff\xd8\xff|\x89PNG|GIF8|RIFF.{4}WEBP)/s;

/**
 * Limits for animations, because viewers load them without a tap: bytes, and pixels of all frames. `source` is the upload,
 * `painted` the result. Above a limit only the first frame is kept.
 */
const maxBytes = { source: maxAnimationBytes, painted: maxAnimationBytes / 2 };
const maxPixels = { source: 60e6, painted: 10e6 };

/** Queues for pictures. Usual ones take a moment; those with many pixels may take seconds, so they have a queue of their own. */
const [quick, slow] = [fairQueue(2), fairQueue(1)];
const manyPixels = 5e6;
/** The time limit for one picture, ten times what the largest one takes. Slower ones were made to block the service. */
const patience = { seconds: 20 };

const side = 1080;
const fitted = (picture: Sharp, size = side) =>
  picture.resize(size, size, { fit: "inside", withoutEnlargement: true }).timeout(patience);

/** Re-encodes an uploaded picture in the size of a phone, so that no metadata stays in it. Throws if it is no picture. */
export async function reencodePicture(bytes: Uint8Array, by: Account) {
  if (!photo.test(Buffer.from(bytes.subarray(0, 12)).toString("latin1"))) throw new Error("No photo");
  if (hasTooManyParts(bytes)) throw new Refusal("这张图片无法处理，请换一张");
  const { width, height, pages = 1 } = await quick(by.uid, () => sharp(bytes).metadata());
  const whole = width * height * pages;
  const moves = pages > 1 && bytes.length <= maxBytes.source && whole <= maxPixels.source;
  const easels = (moves ? whole : width * height) > manyPixels ? slow : quick;
  return easels(by.uid, async () => (moves && (await paintMoving(bytes, Math.max(width, height), whole))) || paintStill(bytes));
}

async function paintStill(bytes: Uint8Array) {
  const picture = sharp(bytes, { limitInputPixels: 100e6 }).autoOrient();
  const { data, info } = await fitted(picture).webp().toBuffer({ resolveWithObject: true });
  return { data, type: "webp", width: info.width, height: info.height };
}

/**
 * Draws an animation as WebP, because a GIF would take far longer and be ten times as large. The more frames it has, the
 * smaller its size.
 */
async function paintMoving(bytes: Uint8Array, longerSide: number, pixels: number) {
  const size = Math.min(side, Math.floor(longerSide * Math.sqrt(maxPixels.painted / pixels)));
  const painting = fitted(sharp(bytes, { animated: true }), size).webp({ quality: 70, effort: 2 });
  const { data, info } = await painting.toBuffer({ resolveWithObject: true }).catch(() => ({ data: undefined, info: undefined }));
  if (!data || data.length > maxBytes.painted) return undefined;
  return { data, type: "webp", width: info.width, height: info.pageHeight ?? info.height };
}
