import { ownBuild } from "./ownBuild";
import { sleep } from "./timers";

/**
 * Caches all files of this build, so that the app starts offline, and because a newer build removes them from the server.
 * `onNewBuild`: called when a newer build is ready for the next reload.
 */
export async function cacheBuildFiles(onNewBuild: () => void) {
  if (!import.meta.env.PROD || !("serviceWorker" in navigator)) return;
  const build = ownBuild();
  // tells the service worker that this build is in use: the lock lasts until the page is closed
  void navigator.locks.request(build, { mode: "shared" }, () => new Promise(() => {}));
  const goOn = (worker: Pick<Worker, "postMessage"> | null) => worker?.postMessage({ build });
  navigator.serviceWorker.addEventListener("message", ({ data, source }) => {
    if (data.fault) reportError(new Error(`The app is not kept: ${data.fault}`));
    else if (data.build === build) goOn(source as ServiceWorker);
    else onNewBuild();
  });
  await sleep(3000); // the pictures and requests of the first screen go first
  await navigator.serviceWorker.register("/sw.js", { updateViaCache: "none" });
  void navigator.serviceWorker.ready.then(({ active }) => goOn(active));
  document.addEventListener("visibilitychange", async () => {
    const registration = await navigator.serviceWorker.getRegistration();
    if (document.hidden) return;
    goOn(registration?.waiting ?? null);
    registration?.update().catch(() => {}); // offline: checked again the next time
  });
}
