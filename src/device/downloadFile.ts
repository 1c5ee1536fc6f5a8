import { fetchBlob } from "./fetchBlob";
import { deviceFiles } from "./files";

/** Keeps what is at an address as a file of this device, once all of it is there. `tell` hears how much has come. */
export async function downloadFile(url: string, path: string, tell: (received: number, total: number) => void) {
  await deviceFiles.write(path, await fetchBlob(url, { credentials: "omit" }, tell));
}
