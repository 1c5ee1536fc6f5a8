const files = new Map<string, Blob | Promise<Blob>>();

/** Stores a file where no page can read it, and returns its path. */
export const storeFile = (
  file: Blob | Promise<Blob>,
  name = `${files.size}`,
  path = `/data/user/0/app.quorin.android/files/${name}`,
) => {
  files.set(path, file);
  return path;
};

export const fileAt = async (path: unknown) => files.get(`${path}`.replace("file://", ""));
export const addressOf = async (path: unknown) => URL.createObjectURL((await fileAt(path)) ?? new Blob());
export const textAt = async (path: string, options?: RequestInit) => (await fetch(path, options)).text();
