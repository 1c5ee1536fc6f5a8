/** How much of it is here, from 0 to 1; nothing where the service does not say how long it is. */
type OnProgress = (part: number | undefined) => void;

async function download(url: string, cache: RequestCache, onProgress: OnProgress): Promise<Blob> {
  const answer = await fetch(url, { cache });
  if (!answer.ok || !answer.body) throw new Error(`No picture at ${url}`);
  const whole = Number(answer.headers.get("content-length"));
  const reader = answer.body.getReader();
  const parts: Uint8Array<ArrayBuffer>[] = [];
  let length = 0;
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    parts.push(part.value);
    length += part.value.length;
    onProgress(whole ? Math.min(1, length / whole) : undefined);
  }
  const file = new Blob(parts, { type: answer.headers.get("content-type") ?? "" });
  const image = new Image();
  image.src = URL.createObjectURL(file);
  await image.decode().finally(() => URL.revokeObjectURL(image.src));
  return file;
}

/** A whole picture as a file. The browser's own cache keeps it; a copy in there that cannot be read is fetched anew. */
export const downloadPicture = (url: string, onProgress: OnProgress): Promise<Blob> =>
  download(url, "force-cache", onProgress).catch(() => download(url, "reload", onProgress));
