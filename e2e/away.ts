import type { Page } from "@playwright/test";

/**
 * Simulates a page that goes to the background or returns, as Playwright's pages are always visible. `later`: how many
 * milliseconds pass meanwhile.
 */
export const setAway = (page: Page, isAway: boolean, { later = 0 } = {}) =>
  page.evaluate(
    ([hidden, later]) => {
      const { now } = Date;
      Date.now = () => now() + later;
      Object.defineProperty(document, "hidden", { value: hidden, configurable: true });
      document.dispatchEvent(new Event("visibilitychange"));
      Date.now = now;
    },
    [isAway, later] as const,
  );
