import { createHash, randomUUID } from "node:crypto";
import { mkdirSync, readdirSync, rmSync } from "node:fs";
import { open, rename, rm, writeFile } from "node:fs/promises";
import { join } from "node:path";
import { afterCommit, DiskTable, isMentionedInStorage } from "./kept";
import { Refusal } from "./Refusal";
import { tokenBucket } from "./tokenBucket";

/** An uploaded file. Its path is made by the service, so that no path from outside reaches the disk. */
interface Stored {
  type: string;
  size: number;
  /** The owner. Files without one may be used by several people. */
  by?: number | undefined;
  /** The length of a voice recording. */
  seconds?: number | undefined;
}

const index = new DiskTable<Stored>("files");
const memory = new Map<string, Uint8Array>();
let folder = "";

const onDisk = (path: string) => join(folder, path.replaceAll("/", "-"));

/** Uploads per user, in bytes: enough for hours of video, but no single user can fill the disk. */
const mayBring = tokenBucket(2 ** 31, 2 ** 31 / 86_400);

function checkBringing(by: number, bytes: number) {
  if (!mayBring(by, bytes)) throw new Refusal("今天上传的文件太多了，请明天再试");
}

/** Stores files in this folder from now on. Without this call, as in tests, they stay in memory. */
export function setFileFolder(at: string) {
  folder = at;
  mkdirSync(folder, { recursive: true });
  // removes uploads that were not complete when the last service ended
  for (const name of readdirSync(folder)) if (name.startsWith("coming-")) rmSync(join(folder, name));
}

export async function storeFile(path: string, type: string, bytes: Uint8Array, by: number, seconds?: number) {
  checkBringing(by, bytes.length);
  // writes the file first, since changes before an `await` would be committed without it
  await (folder ? writeFile(onDisk(path), bytes) : memory.set(path, bytes));
  index.put({ type, size: bytes.length, by, seconds }, path);
}

/**
 * Deletes a file that its owner has removed. Files of older versions have no owner: they may be shared, and are deleted after
 * their last use.
 */
export function dropFile(path: string, by: number) {
  const file = index.get(path);
  if (file?.by === by) drop(path);
  else if (file && file.by === undefined) afterCommit(() => isMentionedInStorage(path, "files", "uploads") || drop(path));
}

function drop(path: string) {
  index.put(undefined, path);
  afterCommit(() => (folder ? rmSync(onDisk(path), { force: true }) : memory.delete(path)));
}

/** An upload that arrives in chunks. It gets its path only when it is complete and checked. */
export class PendingUpload {
  readonly #path = `coming/${randomUUID()}`;
  size = 0;
  digest = "";

  constructor(readonly by: number) {}

  async take(pieces: AsyncIterable<Uint8Array>) {
    const digest = createHash("sha256");
    const file = folder ? await open(onDisk(this.#path), "w") : undefined;
    const all: Uint8Array[] = [];
    try {
      for await (const piece of pieces) {
        checkBringing(this.by, piece.length);
        digest.update(piece);
        this.size += piece.length;
        if (file) await file.writeFile(piece);
        else all.push(piece);
      }
    } finally {
      await file?.close();
    }
    if (!file) memory.set(this.#path, Buffer.concat(all));
    this.digest = digest.digest("hex").slice(0, 24);
  }

  read = (start: number, end: number) => readStoredBytes(this.#path, start, end);

  async keep(path: string, type: string) {
    if (folder) await rename(onDisk(this.#path), onDisk(path));
    else memory.set(path, memory.get(this.#path) ?? new Uint8Array());
    index.put({ type, size: this.size, by: this.by }, path);
  }

  /** Deletes the file, unless `keep` has given it a path. */
  async drop() {
    memory.delete(this.#path);
    if (folder) await rm(onDisk(this.#path), { force: true });
  }
}

export const storedFile = (path: string) => index.get(path);

/** The bytes from `start` up to, but not including, `end`. */
export async function readStoredBytes(path: string, start: number, end: number): Promise<Uint8Array<ArrayBuffer>> {
  if (!folder) return new Uint8Array(memory.get(path)?.subarray(start, end) ?? []);
  const file = await open(onDisk(path));
  try {
    const { buffer, bytesRead } = await file.read(new Uint8Array(end - start), 0, end - start, start);
    return buffer.subarray(0, bytesRead);
  } finally {
    await file.close();
  }
}
