import { fetchBlob } from "./fetchBlob";
import { deviceFiles } from "./files";

/** Downloads a URL into a file of this device, once it is complete. `tell` gets the progress in bytes. */
export async function downloadFile(url: string, path: string, tell: (received: number, total: number) => void) {
  await deviceFiles.write(path, await fetchBlob(url, { credentials: "omit" }, tell));
}
