import type { Page } from "@playwright/test";

/**
 * Puts the phone away or takes it up again, since Playwright's pages are always visible. `later`:
 * milliseconds that pass meanwhile.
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
