import type { Page } from "@playwright/test";

const isSettled = `(() => {
  const pages = document.querySelectorAll("[data-kind][data-place]").length;
  const place = history.state?.place ?? 0;
  const isAtHome = pages === 1 && !globalThis.phone?.calls; // a phone app has a history entry even for the home page
  return !pages || (!document.querySelector("[data-leaving]") && (isAtHome ? !place : place >= pages - 1));
})()`;

/** Waits until the browser's history has an entry for each open page, because one navigation would cut off another. */
export const waitUntilSettled = (page: Page, timeout = 0) => page.waitForFunction(isSettled, undefined, { timeout });

/** Lets the page settle before it goes to another address or reloads, for at most five seconds. */
export function settleBeforeNavigation(page: Page) {
  const [goto, reload] = [page.goto.bind(page), page.reload.bind(page)];
  const settle = () => waitUntilSettled(page, 5000).catch(() => {});
  page.goto = (...way) => settle().then(() => goto(...way));
  page.reload = (...way) => settle().then(() => reload(...way));
}
