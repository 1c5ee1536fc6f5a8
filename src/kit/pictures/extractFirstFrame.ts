/**
 * `createImageBitmap` takes only the first frame of an animation; the canvas saves it as a still
 * PNG.
 */
export async function extractFirstFrame(picture: Blob): Promise<Blob> {
  const frame = await createImageBitmap(picture);
  const canvas = new OffscreenCanvas(frame.width, frame.height);
  canvas.getContext("2d")?.drawImage(frame, 0, 0);
  frame.close();
  return canvas.convertToBlob();
}
