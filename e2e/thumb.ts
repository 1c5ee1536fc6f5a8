import type { Locator, Page } from "@playwright/test";

declare global {
  /** The last click, on pages of journeys. */
  var tapped: MouseEvent | undefined;
}

const acts = ["tap", "click", "dblclick"] as const;
/** Milliseconds after which a tap fails, so that a missing button does not hold up the whole run. */
const patience = 30_000;
const hurried = new Set<unknown>();

/**
 * Waits until the app takes a tap on this control. The app ignores taps on what is busy or has just come under the
 * finger, and a quick tap at the same place would be the second half of a double tap. Fails after `limit` milliseconds.
 */
async function rested(control: Element, limit: number) {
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
  let isLate = false;
  setTimeout(() => (isLate = true), limit);
  while (control.isConnected && waits()) {
    if (isLate) throw new Error(`The app takes no taps on this control: ${control.outerHTML.slice(0, 300)}`);
    await new Promise(requestAnimationFrame);
  }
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
      const end = performance.now() + (options?.timeout ?? patience);
      const left = () => ({ timeout: Math.max(1, end - performance.now()) });
      await this.waitFor(left());
      await this.evaluate(rested, left().timeout, left());
      const isOver = () => {
        const { target, timeStamp = 0 } = globalThis.tapped ?? {};
        return !(target as Element | undefined)?.closest?.("[inert]") || performance.now() - timeStamp > 250;
      };
      await this.page().waitForFunction(isOver, undefined, left());
      return hurry.call(this, { ...options, ...left() });
    };
  }
}
