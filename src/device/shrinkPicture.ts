/** Shrinks a picture until it fits into a square. Drops metadata, such as where it was taken. */
export async function shrinkPicture(file: Blob, side: number, quality = 0.9): Promise<Blob> {
  const picture = await createImageBitmap(file);
  const scale = Math.min(1, side / Math.max(picture.width, picture.height));
  const canvas = new OffscreenCanvas(Math.round(picture.width * scale) || 1, Math.round(picture.height * scale) || 1);
  canvas.getContext("2d")?.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  const type = file.type === "image/png" ? "image/png" : "image/jpeg"; // keeps transparency
  return canvas.convertToBlob({ type, quality });
}
