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
