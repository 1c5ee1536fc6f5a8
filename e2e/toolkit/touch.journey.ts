import { expect } from "@playwright/test";
import { fingerOn, waitUntilStill } from "../finger";
import { test } from "./harness";

test("quick and contradictory gestures end where the last one pointed", async ({ page }) => {
  await page.goto("/tabs");
  const finger = await fingerOn(page);
  const body = page.locator("body");
  const has = (name: string, value: string) => expect(body).toHaveAttribute(`data-${name}`, value);
  const taps = () => body.getAttribute("data-taps");
  /** Taps until one counts, because the first may only stop a fling that still runs. */
  const tap = async () => {
    const before = await taps();
    await expect(async () => {
      await finger.tap(195, 400);
      await expect.poll(taps, { timeout: 500 }).not.toBe(before);
    }).toPass();
  };
  const top = (row: string) => page.locator(`[data-row=${row}]`).evaluate((at) => at.getBoundingClientRect().top);
  const rowAt = (x: number, y: number) =>
    page.evaluate(([x, y]) => document.elementFromPoint(x, y)?.closest<HTMLElement>("[data-row]")?.dataset.row ?? "", [
      x,
      y,
    ] as const);
  await expect(page.locator("[data-row=news0]")).toBeVisible();

  await test.step("a pull that is taken back does not refresh, and a full one does so once", async () => {
    await finger.down(195, 200);
    await finger.move([195, 200], [195, 500], 150);
    await finger.move([195, 500], [195, 190], 150);
    await finger.up();
    await finger.swipe([195, 200], [195, 500], 150);
    await has("refreshes", "1");
    await expect.poll(() => top("news0")).toBe(44);
  });

  await test.step("a finger that rests turns a page from a fifth of its width on, and draws no further one", async () => {
    const hold = async (from: number, ...way: number[]) => {
      await finger.down(from, 400);
      for (const [at, to] of way.entries()) await finger.move([way[at - 1] ?? from, 400], [to, 400], 200);
      await page.waitForTimeout(200);
      await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))));
      await finger.up();
    };
    const pages = page.locator("section").first().locator("..");
    const rests = (at: number) => expect.poll(() => pages.evaluate((pages) => pages.scrollLeft)).toBe(at);
    await hold(300, 150, 230);
    await rests(0);
    await hold(300, 180);
    await rests(390);
    await has("at", "chat");
    await expect(page.locator("[data-row=more0]")).toHaveCount(0);
    await hold(100, 220);
    await rests(0);
  });

  await test.step("a hard swipe turns one page, and a swipe from the edge goes back", async () => {
    await finger.swipe([370, 400], [40, 430], 80);
    await has("at", "chat");
    await finger.swipe([5, 400], [330, 400], 120);
    await expect(page.getByRole("tab")).toHaveCount(0);
  });

  await test.step("the row under the finger stays in place while messages arrive and older pages load", async () => {
    await page.goto("/tabs");
    await waitUntilStill(page);
    await finger.swipe([350, 400], [50, 400], 100);
    await has("at", "chat");
    for (let n = 0; n < 5; n++) await finger.swipe([195, 300], [195, 800], 60);
    await finger.down(195, 300);
    await finger.move([195, 300], [195, 500], 100);
    await page.waitForTimeout(100);
    const row = await rowAt(195, 500);
    const before = await top(row);
    await page.waitForTimeout(400);
    await expect.poll(() => top(row)).toBe(before);
    await finger.up();
  });

  await test.step("a tap that stops a fling presses nothing, and a long press does not also tap", async () => {
    await page.getByRole("tab", { name: "更多" }).click();
    await has("at", "more");
    let [from, to] = [700, 200];
    await expect(async () => {
      const before = await taps();
      await finger.swipe([195, from], [195, to], 60);
      [from, to] = [to, from];
      await page.waitForTimeout(100);
      await finger.tap(195, 400); // on a busy machine the fling may be over by now
      await page.waitForTimeout(300);
      expect(await taps()).toBe(before);
    }).toPass();
    const before = await taps();
    await finger.tap(195, 400, 600);
    await has("holds", "1");
    await finger.down(195, 400);
    const block = () => {
      for (const end = performance.now() + 900; performance.now() < end; );
    };
    await Promise.all([page.evaluate(block), page.waitForTimeout(600).then(finger.up)]);
    await has("holds", "2"); // the blocked page gets the touch's start and end together, and still recognizes a long press
    await expect.poll(taps).toBe(before);
    await tap();
  });

  await test.step("in a sheet pages swipe, the list scrolls before the sheet moves, and a sheet that is caught and flung back stays open", async () => {
    await page.getByText("礼物").click();
    const sheet = page.getByRole("dialog");
    const goods = page.locator("#goods");
    await expect.poll(async () => (await sheet.boundingBox())?.y).toBeCloseTo(844 * 0.15, 0);
    await finger.swipe([330, 180], [60, 220], 80);
    await has("gift", "two");
    await finger.swipe([195, 700], [195, 400], 80);
    await page.waitForTimeout(500);
    await finger.swipe([195, 400], [195, 480], 300);
    await expect.poll(() => goods.evaluate((at) => at.scrollTop)).toBeGreaterThan(0);
    await goods.evaluate((at) => at.scrollTo(0, 0));
    await finger.down(195, 270);
    await finger.move([195, 270], [195, 780], 200);
    await finger.move([195, 780], [195, 290], 200);
    await finger.up();
    await expect.poll(async () => (await sheet.boundingBox())?.y).toBeCloseTo(844 * 0.15, 0);
    await page.evaluate("stack.top.mayLeave = () => false");
    await finger.swipe([195, 400], [195, 500], 60);
    await page.waitForTimeout(300);
    await expect.poll(async () => (await sheet.boundingBox())?.y).toBeCloseTo(844 * 0.15, 0);
    await page.evaluate("stack.top.mayLeave = undefined");
    await expect(async () => {
      await finger.swipe([195, 400], [195, 500], 60); // on a busy machine a fling may come out as a slow drag
      await expect(sheet).toHaveCount(0, { timeout: 1500 });
    }).toPass();
    await tap();
  });

  await test.step("the next sheet stays at the bottom while it grows", async () => {
    await page.getByText("礼物").click();
    for (const height of ["100px", "300px"]) {
      const newest = page.locator("#goods").last(); // the last sheet may still be closing
      await newest.evaluate((at, height) => Object.assign(at.style, { height }), height);
      await waitUntilStill(page);
      const end = () => page.getByRole("dialog").evaluate((at) => Math.round(at.getBoundingClientRect().bottom));
      await expect.poll(end).toBe(844);
    }
  });

  await test.step("a dialog that opens above a sheet stays open while a finger pulls the sheet away", async () => {
    const drawn = () => page.evaluate("stack.drawn.map((e) => e.name).join(' ')");
    await expect(async () => {
      await page.evaluate("stack.popUntil('/demo/tabs'); stack.push('/demo/gifts', {}); 0");
      await waitUntilStill(page);
      await finger.down(195, 270);
      await finger.move([195, 270], [195, 780], 300);
      await page.evaluate("stack.push('/demo/sure', { text: 'Sure?' }); 0");
      await finger.up();
      // A busy machine may draw the change late.
      await expect.poll(drawn, { timeout: 1500 }).toBe("/demo/home /demo/tabs /demo/sure");
    }).toPass();
  });
});
