import type { Locator, Page } from "@playwright/test";

declare global {
  /** The last click, on pages of journeys. */
  var tapped: MouseEvent | undefined;
}

const acts = ["tap", "click", "dblclick"] as const;
const hurried = new Set<unknown>();

/**
 * Waits until the app takes a tap on this control. The app ignores taps on what is busy or has just come under the
 * finger, and a quick tap at the same place would be the second half of a double tap.
 */
async function rested(control: Element) {
  const { tapped } = globalThis;
  const { clientX = 0, clientY = 0, timeStamp = -1e3 } = tapped ?? {};
  let place = "";
  const waits = () => {
    const { left, right, top, bottom } = control.getBoundingClientRect();
    const isMoving = tapped && place !== (place = `${left} ${top}`); // as a page that slides in does
    const isThere = clientX > left - 20 && clientX < right + 20 && clientY > top - 20 && clientY < bottom + 20;
    const rests = () => document.querySelector("[data-rests]") || performance.now() - timeStamp < 250;
    return isMoving || control.closest("[aria-busy=true]") || (isThere && rests());
  };
  while (control.isConnected && waits()) await new Promise(requestAnimationFrame);
}

/**
 * Makes Playwright's taps as slow as a thumb's, or else the app would ignore some as the second half of a double tap.
 * `touchscreen` and the second half of `dblclick` stay as fast as they are.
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
