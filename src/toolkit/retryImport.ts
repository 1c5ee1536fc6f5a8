/**
 * Another try for a script that did not come. Firefox remembers the failure and asks no more, only a new page does;
 * that one needs a line, or this one would be lost with it.
 */
export async function retryImport<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (error) {
    const { ok } = await fetch("/", { method: "HEAD", cache: "no-store" });
    if (!ok) throw error;
    location.reload();
    return new Promise(() => {});
  }
}
