import { expect } from "@playwright/test";
import { fingerOn } from "../finger";
import { test } from "./harness";

test("a user scrolls through thousands of messages and back, and no row moves by itself", async ({ page }) => {
  await page.goto("/chat");
  await expect(page.locator("[data-row=chat19999]")).toBeInViewport();
  const finger = await fingerOn(page); // waits until the page stands still
  /** Scrolls in steps. Returns how far a visible row moved beyond the scrolling, at most. */
  const read = (by: number, steps: number) =>
    page.evaluate(
      async ([by, steps]) => {
        const list = document.querySelector("[data-row]")?.closest("[class*=list]") as HTMLElement;
        let worst = 0;
        for (let n = 0; n < steps; n++) {
          const { top } = list.getBoundingClientRect();
          const row = document.elementFromPoint(100, top + list.clientHeight / 2)?.closest("[data-row]");
          const place = () => (row?.getBoundingClientRect().top ?? Number.NaN) + list.scrollTop;
          const before = place();
          list.scrollBy(0, by);
          for (let frame = 0; frame < 3; frame++) {
            await new Promise(requestAnimationFrame);
            worst = Math.max(worst, Math.abs(place() - before));
          }
        }
        return worst;
      },
      [by, steps] as const,
    );
  await expect(read(-350, 60)).resolves.toBeLessThan(1);
  await expect.poll(() => page.locator("[data-row]").count()).toBeLessThan(150);
  await expect(page.locator("[data-row=chat19999]")).toHaveCount(0);
  await expect(read(350, 59)).resolves.toBeLessThan(1);
  const scroll = (top: number) =>
    page.evaluate(async (top) => {
      document.querySelector("[data-row]")?.closest("[class*=list]")?.scrollTo(0, top);
      const isDrawn = () => document.elementFromPoint(100, 400)?.closest("[data-row]");
      for (let frame = 0; frame < 2 || !isDrawn(); frame++) await new Promise(requestAnimationFrame); // scroll events come late
    }, top);
  await scroll(0);
  await expect(page.locator("[data-row=chat19999]")).toBeInViewport();

  const write = (isMine: boolean) => page.evaluate((detail) => dispatchEvent(new CustomEvent("write", { detail })), isMine);
  await finger.down(100, 400);
  await write(false);
  await expect(page.getByText("1 条新消息")).toBeVisible();
  await finger.up();
  await expect(page.locator("[data-row=chat20000]")).toBeInViewport();

  await scroll(-3000);
  /** Shows a bar of this height above or below the list. Returns how far that moves the messages. */
  const show = (bar: object) =>
    page.evaluate(async (detail) => {
      const row = document.elementFromPoint(100, 400)?.closest("[data-row]");
      const before = row?.getBoundingClientRect().top ?? Number.NaN;
      dispatchEvent(new CustomEvent("bars", { detail }));
      for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame);
      return Math.abs((row?.getBoundingClientRect().top ?? 0) - before);
    }, bar);
  for (const bar of [{ top: 68 }, { foot: 200 }, { top: 0 }, { foot: 0 }]) await expect(show(bar)).resolves.toBeLessThan(1);
  await write(false);
  await expect(page.getByText("1 条新消息")).toBeVisible();
  await write(true);
  await expect(page.locator("[data-row=chat20002]")).toBeInViewport();
});
