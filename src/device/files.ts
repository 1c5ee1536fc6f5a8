const files = new Map<string, Blob>();

/** Offers a file to the native side under a path. The browser's own native side gets it with `takeFile`. */
export function offerFile(path: string, file: Blob) {
  files.set(path, file);
  setTimeout(() => files.get(path) === file && files.delete(path), 60_000); // phone apps read the path, and never take the file
}

export function takeFile(path: string): Blob | undefined {
  const file = files.get(path);
  files.delete(path);
  return file;
}

let folder = "files";

/** Selects the folder of a device, as each device in this browser keeps its own files. */
export function selectFileFolder(device: string) {
  folder = `files-${device}`;
}

/** Files that stay on this device. An existing one is replaced only when the whole new one is there. */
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
