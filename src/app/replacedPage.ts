import { deviceSlot, slotSuffix } from "../base/phone/platform";
import { R } from "./R";
import { StartNotice } from "./StartNotice";

const flag = `quorin.moved${slotSuffix}`;
const newest = `quorin.newest.${deviceSlot}`;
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

/** Stops the start of a page that another one replaced, until the user wants to go on here. */
export async function waitWhileReplaced(): Promise<void> {
  if (!sessionStorage.getItem(flag)) return pages().setItem(newest, thisPage);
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
  await new Promise(() => {});
}
