import { PlatformException } from "./channel";
import { storage } from "./files";

/** Keeps what is at an address as a file of this device, once all of it is there. `tell` hears how much has come. */
export async function downloadFile(
  { url, path }: { url: string; path: string },
  tell: (progress: { path: string; received: number; total: number }) => void,
) {
  const response = await fetch(url, { credentials: "omit" });
  if (!response.ok || !response.body) throw new PlatformException(`${response.status}`, `${url} cannot be had`);
  const total = Number(response.headers.get("content-length"));
  const reader = response.body.getReader();
  const parts: Uint8Array<ArrayBuffer>[] = [];
  let received = 0;
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    parts.push(part.value);
    received += part.value.length;
    tell({ path, received, total });
  }
  // not every browser takes a broken line for a failure
  if (received < total) throw new PlatformException("cut", `${url} broke off`);
  await storage.write(path, new Blob(parts, { type: response.headers.get("content-type") ?? "" }));
}
