import { ownBuild } from "./ownBuild";
import { sleep } from "./timers";

/**
 * Keeps the build that this page started with, whole, so that a newer one takes no screen away and the app starts
 * without a line. `onNewBuild`: another one is here and comes with the next reload.
 */
export async function keepBuild(onNewBuild: () => void) {
  if (!import.meta.env.PROD || !("serviceWorker" in navigator)) return;
  const build = ownBuild();
  void navigator.locks.request(build, { mode: "shared" }, () => new Promise(() => {})); // as long as the page lives
  const goOn = (worker: Pick<Worker, "postMessage"> | null) => worker?.postMessage({ build });
  navigator.serviceWorker.addEventListener("message", ({ data, source }) => {
    if (data.fault) reportError(new Error(`The app is not kept: ${data.fault}`));
    else if (data.build === build) goOn(source as ServiceWorker);
    else onNewBuild();
  });
  await sleep(3000); // the first screen's own pictures and answers go first
  await navigator.serviceWorker.register("/sw.js", { updateViaCache: "none" });
  void navigator.serviceWorker.ready.then(({ active }) => goOn(active));
  document.addEventListener("visibilitychange", async () => {
    const registration = await navigator.serviceWorker.getRegistration();
    if (document.hidden) return;
    goOn(registration?.waiting ?? null);
    registration?.update().catch(() => {}); // without a line the next time will do
  });
}
