/**
 * Imports a script again that failed to load. Firefox remembers the failure until the page is reloaded,
 * so this reloads it, but only if the service can be reached, or else the page would be lost, too.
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
