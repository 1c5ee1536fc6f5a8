import { fetchBlob } from "../../device/fetchBlob";

/** How much of it is here, from 0 to 1; nothing where the service does not say how long it is. */
type OnProgress = (part: number | undefined) => void;

async function download(url: string, cache: RequestCache, onProgress: OnProgress): Promise<Blob> {
  const count = (received: number, total: number) => onProgress(total ? Math.min(1, received / total) : undefined);
  const file = await fetchBlob(url, { cache }, count);
  const image = new Image();
  image.src = URL.createObjectURL(file);
  await image.decode().finally(() => URL.revokeObjectURL(image.src));
  return file;
}

/** A whole picture as a file. The browser's own cache keeps it; a copy in there that cannot be read is fetched anew. */
export const downloadPicture = (url: string, onProgress: OnProgress): Promise<Blob> =>
  download(url, "force-cache", onProgress).catch(() => download(url, "reload", onProgress));
