import { deviceSlot, slotSuffix } from "../base/phone/platform";
import { sleep } from "../toolkit/timers";
import { R } from "./R";
import { StartNotice } from "./StartNotice";

const flag = `quorin.moved${slotSuffix}`;
const newest = `quorin.newest.${deviceSlot}`;
/** The lock that each page holds while it uses this device. */
const inUse = `quorin.running.${deviceSlot}`;
const thisPage = crypto.randomUUID();
const pages = () => globalThis.localStorage; // `localStorage` is shared by all pages at once, and losing this value does no harm

/** Called when another page has taken over this device. Reloads, because only that closes all connections. */
export function leaveReplacedPage() {
  sessionStorage.setItem(flag, "1");
  location.reload();
}

/** Whether no newer page was opened. A page that starts slowly must not take the device from a newer one. */
export const isNewestPage = () => pages().getItem(newest) === thisPage;

/** Reloads if a newer page opens while this one is still starting, or else this one would take the device back. */
export const watchForNewerPage = (until: AbortSignal) =>
  addEventListener("storage", () => isNewestPage() || leaveReplacedPage(), { signal: until });

/** Resolves once the user sees this page while no other one uses the device. Waits 3 seconds, as that may just be reloading. */
async function waitUntilFree(locks: LockManager) {
  for (let free = 0; free < 3; ) {
    await sleep(1000);
    const { held = [] } = await locks.query();
    free = document.hidden || held.some(({ name }) => name === inUse) ? 0 : free + 1;
  }
}

/** Stops the start of a page that another one replaced, until that is closed or the user wants to go on here. */
export async function waitWhileReplaced(): Promise<void> {
  const { locks } = navigator as Partial<Navigator>; // old web views have none
  if (!sessionStorage.getItem(flag)) {
    void locks?.request(inUse, { mode: "shared" }, () => new Promise(() => {}));
    return pages().setItem(newest, thisPage);
  }
  const goOn = () => {
    sessionStorage.removeItem(flag);
    location.reload(); // reads the settings again, which the other page may have changed
  };
  StartNotice.show({
    picture: R.imagePath("moved.svg"),
    title: R.string("moved_title"),
    text: R.string("moved_text"),
    button: R.string("moved_return"),
    onTap: goOn,
  });
  if (locks) void waitUntilFree(locks).then(goOn);
  await new Promise(() => {});
}
