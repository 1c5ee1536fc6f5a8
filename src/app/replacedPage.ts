import { deviceSlot } from "../base/phone/platform";
import { R } from "./R";
import { StartNotice } from "./StartNotice";

const flag = "quorin.moved";
const newest = `quorin.newest.${deviceSlot}`;
const thisPage = crypto.randomUUID();
const pages = () => globalThis.localStorage; // all pages see it at once, and nothing is lost with it

/** Another page took this device over. Only a fresh start ends all that a page does, its sockets and stale settings too. */
export function leaveReplacedPage() {
  sessionStorage.setItem(flag, "1");
  location.reload();
}

/** A page that starts slowly must not take the device from one that was opened after it. */
export const isNewest = () => pages().getItem(newest) === thisPage;

/** As long as this page's own storage is on its way, it would take the device back from one that opens meanwhile. */
export const watchForNewerPage = (until: AbortSignal) =>
  addEventListener("storage", () => isNewest() || leaveReplacedPage(), { signal: until });

/** Holds the start of a page that another one took over, until its user wants to go on here. */
export async function waitWhileReplaced(): Promise<void> {
  if (!sessionStorage.getItem(flag)) return pages().setItem(newest, thisPage);
  const goOn = () => {
    sessionStorage.removeItem(flag);
    location.reload(); // what this page has read of the settings is stale by now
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
