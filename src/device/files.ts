const files = new Map<string, Blob>();

/** A page knows files by what is in them, native sides by a path: the browser's own take the file by it. */
export function offerFile(path: string, file: Blob) {
  files.set(path, file);
  setTimeout(() => files.get(path) === file && files.delete(path), 60_000); // a phone's own engines read the path itself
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
export const deviceFiles = {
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
