import type { Page } from "@playwright/test";

/** Puts the phone away, or takes it up again. Playwright's pages are in sight for ever. `later`: so many milliseconds later by its clock. */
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
