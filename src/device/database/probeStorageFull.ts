/** Whether the storage has no room for a small file. Neither the browser's estimates nor SQLite's errors tell it. */
export async function probeStorageFull(): Promise<boolean> {
  const folder = await navigator.storage.getDirectory();
  const name = `probe-${crypto.randomUUID()}`;
  try {
    const writer = await (await folder.getFileHandle(name, { create: true })).createWritable();
    await writer.write(new Uint8Array(1 << 18));
    await writer.close();
    return false;
  } catch (error) {
    return (error as Error).name === "QuotaExceededError";
  } finally {
    await folder.removeEntry(name).catch(() => {});
  }
}
