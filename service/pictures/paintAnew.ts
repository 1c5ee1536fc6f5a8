import sharp from "sharp";

/** Leaves nothing in the file but the picture, in the size of a phone. Throws when there is none. */
export async function paintAnew(bytes: Uint8Array) {
  const picture = sharp(bytes, { animated: true, limitInputPixels: 100e6 });
  const { pages = 1 } = await picture.metadata();
  const small = () => picture.autoOrient().resize(1080, 1080, { fit: "inside", withoutEnlargement: true }).webp();
  const { data, info } = await (pages > 1 ? picture.gif() : small()).toBuffer({ resolveWithObject: true });
  return { data, type: info.format, width: info.width, height: info.pageHeight ?? info.height };
}
