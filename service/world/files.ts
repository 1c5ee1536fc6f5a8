import { mkdirSync } from "node:fs";
import { open, writeFile } from "node:fs/promises";
import { join } from "node:path";
import { Shelf } from "./kept";

/** What people uploaded. Its names are made here, so that a path from outside never reaches the disk. */
interface Stored {
  type: string;
  size: number;
}

const index = new Shelf<Stored>("files");
const memory = new Map<string, Uint8Array>();
let folder = "";

const onDisk = (path: string) => join(folder, path.replaceAll("/", "-"));

/** From now on files lie on the disk. Test copies keep them in memory. */
export function keepFiles(at: string) {
  folder = at;
  mkdirSync(folder, { recursive: true });
}

export async function storeFile(path: string, type: string, bytes: Uint8Array) {
  await (folder ? writeFile(onDisk(path), bytes) : memory.set(path, bytes)); // no answer changes the world before it
  index.put({ type, size: bytes.length }, path);
}

export const storedFile = (path: string) => index.get(path);

/** The bytes from `start` up to, and without, `end`. */
export async function readStored(path: string, start: number, end: number): Promise<Uint8Array<ArrayBuffer>> {
  if (!folder) return new Uint8Array(memory.get(path)?.subarray(start, end) ?? []);
  const file = await open(onDisk(path));
  try {
    const { buffer, bytesRead } = await file.read(new Uint8Array(end - start), 0, end - start, start);
    return buffer.subarray(0, bytesRead);
  } finally {
    await file.close();
  }
}
