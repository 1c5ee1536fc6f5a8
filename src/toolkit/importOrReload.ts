/**
 * Imports a script again that failed to load. Browsers remember a broken script until the page is reloaded, Firefox also a
 * failed download, and a newer build may have replaced the script. So this reloads the page, but only if the service can be
 * reached, or else the page would be lost.
 */
export async function importOrReload<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (error) {
    const answer = await fetch("/", { method: "HEAD", cache: "no-store" }).catch(() => undefined);
    if (!answer?.ok) throw error;
    location.reload();
    return new Promise(() => {});
  }
}
