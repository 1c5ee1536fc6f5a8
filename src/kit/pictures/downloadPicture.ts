import { fetchBlob } from "../../device/fetchBlob";

/** Called with the loaded fraction, from 0 to 1, or undefined if the service does not tell the size. */
type OnProgress = (part: number | undefined) => void;

async function download(url: string, cache: RequestCache, onProgress: OnProgress): Promise<Blob> {
  const count = (received: number, total: number) => onProgress(total ? Math.min(1, received / total) : undefined);
  const file = await fetchBlob(url, { cache }, count);
  const image = new Image();
  image.src = URL.createObjectURL(file);
  await image.decode().finally(() => URL.revokeObjectURL(image.src));
  return file;
}

/** Loads a picture as a file, from the browser's cache if possible. Replaces a broken copy in there. */
export const downloadPicture = (url: string, onProgress: OnProgress): Promise<Blob> =>
  download(url, "force-cache", onProgress).catch(() => download(url, "reload", onProgress));
