const files = new Map<string, Blob>();

/** A page knows files by what is in them, native sides by a path: this one leads to the file until somebody takes it. */
export function pathFor(file: Blob): string {
  const path = `/tmp/${crypto.randomUUID()}`;
  files.set(path, file);
  return path;
}

export function takeFile(path: string): Blob | undefined {
  const file = files.get(path);
  files.delete(path);
  return file;
}

let folder = "files";

/** Each device of this browser keeps its own files. */
export function openFolder(device: string) {
  folder = `files-${device}`;
}

/** For files that stay on this device. One of the same path is replaced only when the whole new one is there. */
export const storage = {
  async write(path: string, file: Blob) {
    await (await caches.open(folder)).put(path, new Response(file));
  },
  async read(path: string): Promise<Blob | undefined> {
    return (await (await caches.open(folder)).match(path))?.blob();
  },
  async remove(path: string) {
    await (await caches.open(folder)).delete(path);
  },
};
