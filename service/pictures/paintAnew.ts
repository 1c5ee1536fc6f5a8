import sharp, { type Sharp } from "sharp";
import type { Account } from "../world/accounts";
import { fairQueue } from "../world/fairQueue";
import { Refusal } from "../world/Refusal";
import { hasTooManyParts } from "./hasTooManyParts";

/** First bytes of the formats that phones send. Others may take minutes to paint, as a small SVG does. */
const photo = /^(\xff\xd8\xff|\x89PNG|GIF8|RIFF.{4}WEBP)/s;

/**
 * Whoever sees a moving picture fetches all of it, unasked, and his phone draws each of its frames. What comes in and what goes out
 * is so heavy at most, in bytes, and all frames together have so many points. Of any other only the first frame stays.
 */
const heaviest = { source: 3 << 20, painted: 3 << 19 };
const most = { source: 60e6, painted: 10e6 };

/** What phones send takes a moment. What has many points may take seconds, and waits for its like: all others would wait for it. */
const [quick, slow] = [fairQueue(2), fairQueue(1)];
const many = 5e6;
/** Ten times what the largest takes. One that is still not done was made up to hold others up. */
const patience = { seconds: 20 };

const side = 1080;
const fitted = (picture: Sharp, size = side) =>
  picture.resize(size, size, { fit: "inside", withoutEnlargement: true }).timeout(patience);

/** Leaves nothing in the file but the picture, in the size of a phone. Throws when there is none. */
export async function paintAnew(bytes: Uint8Array, by: Account) {
  if (!photo.test(Buffer.from(bytes.subarray(0, 12)).toString("latin1"))) throw new Error("No photo");
  if (hasTooManyParts(bytes)) throw new Refusal("图片太复杂了，请换一张");
  const { width, height, pages = 1 } = await quick(by.uid, () => sharp(bytes).metadata());
  const whole = width * height * pages;
  const moves = pages > 1 && bytes.length <= heaviest.source && whole <= most.source;
  const easels = (moves ? whole : width * height) > many ? slow : quick;
  return easels(by.uid, async () => (moves && (await paintMoving(bytes, Math.max(width, height), whole))) || paintStill(bytes));
}

async function paintStill(bytes: Uint8Array) {
  const picture = sharp(bytes, { limitInputPixels: 100e6 }).autoOrient();
  const { data, info } = await fitted(picture).webp().toBuffer({ resolveWithObject: true });
  return { data, type: "webp", width: info.width, height: info.height };
}

/** The more frames, the smaller. A GIF of the same would take a hundred times as long, and be ten times as heavy. */
async function paintMoving(bytes: Uint8Array, longest: number, points: number) {
  const size = Math.min(side, Math.floor(longest * Math.sqrt(most.painted / points)));
  const painting = fitted(sharp(bytes, { animated: true }), size).webp({ quality: 70, effort: 2 });
  const { data, info } = await painting.toBuffer({ resolveWithObject: true }).catch(() => ({ data: undefined, info: undefined }));
  if (!data || data.length > heaviest.painted) return undefined;
  return { data, type: "webp", width: info.width, height: info.pageHeight ?? info.height };
}
