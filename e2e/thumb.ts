import type { Locator, Page } from "@playwright/test";

declare global {
  /** What was tapped last, on pages of journeys. */
  var tapped: MouseEvent | undefined;
}

const acts = ["tap", "click", "dblclick"] as const;
const hurried = new Set<unknown>();

/**
 * What still answers the last tap takes no other one, and one at the same place would be the second half of a double tap. What has
 * come there since rests until the app has seen the finger pause.
 */
async function rested(control: Element) {
  const { tapped } = globalThis;
  const { clientX = 0, clientY = 0, timeStamp = -1e3 } = tapped ?? {};
  let place = "";
  const waits = () => {
    const { left, right, top, bottom } = control.getBoundingClientRect();
    const isMoving = tapped && place !== (place = `${left} ${top}`); // as a page on its way in does
    const isThere = clientX > left - 20 && clientX < right + 20 && clientY > top - 20 && clientY < bottom + 20;
    const rests = () => document.querySelector("[data-rests]") || performance.now() - timeStamp < 250;
    return isMoving || control.closest("[aria-busy=true]") || (isThere && rests());
  };
  while (control.isConnected && waits()) await new Promise(requestAnimationFrame);
}

/**
 * Playwright taps within milliseconds. Where something has just opened or closed, the app would take that for the second half of a
 * double tap: from now on it waits as long as a thumb does. The second half of `dblclick` and `touchscreen` stay as fast as they are.
 */
export async function tapLikeThumbs(page: Page) {
  await page.addInitScript(() => addEventListener("click", (event) => void (globalThis.tapped = event), true));
  const locators: Locator = Object.getPrototypeOf(page.locator("html"));
  if (hurried.has(locators)) return;
  hurried.add(locators);
  for (const act of acts) {
    const hurry = locators[act];
    locators[act] = async function (this: Locator, options) {
      const timeout = options?.timeout ?? 0;
      await this.waitFor({ timeout });
      await this.evaluate(rested, undefined, { timeout });
      await this.page().waitForFunction(() => {
        const { target, timeStamp = 0 } = globalThis.tapped ?? {};
        return !(target as Element | undefined)?.closest?.("[inert]") || performance.now() - timeStamp > 250;
      });
      return hurry.call(this, options);
    };
  }
}
