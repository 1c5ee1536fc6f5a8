import { storage } from "./files";
import { readWhole } from "./readWhole";

/** Keeps what is at an address as a file of this device, once all of it is there. `tell` hears how much has come. */
export async function downloadFile(url: string, path: string, tell: (received: number, total: number) => void) {
  const answer = await fetch(url, { credentials: "omit" });
  await storage.write(path, await readWhole(answer, tell));
}
