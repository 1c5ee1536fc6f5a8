import sharp from "sharp";
import type { Account } from "../world/accounts";
import { turns } from "../world/turns";

/** How files of cameras and screens begin. An SVG is none of them: a small one paints for minutes, and all other files wait. */
const photo = /^(\xff\xd8\xff|\x89PNG|GIF8|RIFF|II\*|MM\0|\0.{3}ftyp)/s;

/** In bytes. Whoever sees a moving picture fetches all of it, unasked: a heavier one keeps only its beginning. */
const heaviest = 3 << 20;

/** A large one takes seconds, in which nobody else's would be drawn. */
const easels = turns(2);

/** Leaves nothing in the file but the picture, in the size of a phone. Throws when there is none. */
export const paintAnew = (bytes: Uint8Array, by: Account) => easels(by.uid, () => paint(bytes));

async function paint(bytes: Uint8Array) {
  if (!photo.test(Buffer.from(bytes.subarray(0, 12)).toString("latin1"))) throw new Error("No photo");
  const mayMove = bytes.length <= heaviest;
  const picture = sharp(bytes, { animated: mayMove, limitInputPixels: 100e6 });
  const { pages = 1 } = await picture.metadata();
  const moves = mayMove && pages > 1;
  const whole = moves ? picture : picture.autoOrient();
  const small = whole.resize(1080, 1080, { fit: "inside", withoutEnlargement: true });
  const { data, info } = await (moves ? small.gif() : small.webp()).toBuffer({ resolveWithObject: true });
  return { data, type: info.format, width: info.width, height: info.pageHeight ?? info.height };
}
