/*
 * These tests operate the gallery's layers, drawer and inputs with touches, and read the outcome
 * from the element with the role `log`, from positions on the screen or from the selected option.
 * Locator taps wait until an element is still and can be hit, while `fingerOn` gives a finger that
 * acts on bare coordinates at once. The tests use the finger wherever something has to happen
 * during a movement, and `waitUntilStill` before they read a position that they use later.
 */
import { fingerOn, waitUntilStill } from "../finger";
import { expect, goBack, test } from "../journey";

test("menus, dialogs and banners react to a finger and to the back button", async ({ service }) => {
  const page = await service.guest("/gallery/Layers");
  const finger = await fingerOn(page);
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  const dialog = page.getByRole("dialog");
  const answer = page.getByRole("log");

  await button("踢出房间").tap();
  await button("1天").tap();
  await expect(answer).toContainText(`"label":"1天"`);
  await expect(dialog).toHaveCount(0);
  const { x, y } = (await button("踢出房间").boundingBox()) ?? { x: 0, y: 0 };
  // The second tap comes while the sheet is still opening, at the place where the button was. It
  // must neither close the sheet nor choose a row.
  for (let taps = 0; taps < 2; taps++) await finger.tap(x + 20, y + 20);
  await expect(button("永久")).toBeInViewport();
  await finger.swipe([195, 500], [195, 800], 150);
  await expect(answer).toHaveText("没有选择");
  await expect(dialog).toHaveCount(0);

  await button("提现").tap();
  await dialog.getByRole("button", { name: "确定" }).tap();
  await expect(answer).toHaveText("true");
  await expect(dialog).toHaveCount(0);
  await button("提现").tap();
  await expect(dialog).toBeVisible();
  await goBack(page);
  await expect(answer).toHaveText("没有选择");
  await expect(dialog).toHaveCount(0);

  await button("请求").tap();
  await expect(dialog).toContainText("请求中...");
  await page.touchscreen.tap(20, 700);
  // This and the next check belong together: a tap beside the dialog leaves it open, and later it
  // disappears without any touch.
  await expect(dialog).toBeVisible();
  await expect(dialog).toHaveCount(0);

  const endOfToast = () => page.getByRole("status").evaluate((at) => at.getBoundingClientRect().bottom);
  await button("拉黑").tap();
  // The toast ends 14 pixels above the lower edge of the screen, at 830.
  await expect.poll(endOfToast).toBe(844 - 14);
  await button("踢出房间").tap();
  // The sheet's position is read just once for the comparison below, so the sheet has to stand
  // still first.
  await waitUntilStill(page);
  // An open sheet lifts the toast to 14 pixels above its upper edge: a sheet that starts at 500
  // puts the end of the toast at 486.
  await expect.poll(endOfToast).toBe(((await dialog.boundingBox())?.y ?? 0) - 14);
  await expect(page.locator("[aria-modal]")).toHaveCount(0); // screen readers would not read the toast
  await goBack(page);
  await expect(dialog).toHaveCount(0);

  const banner = page.getByRole("alert").getByRole("button");
  await button("info").tap();
  await expect(banner).toBeInViewport({ ratio: 1 });
  await finger.swipe([195, 40], [195, 5], 100);
  await expect(banner).toHaveCount(0);
  await button("warn").tap();
  await banner.tap();
  await expect(answer).toHaveText("点了warn");
});

test("a drawer follows the finger, and opens or closes once it is pulled over half its width", async ({ service }) => {
  const page = await (await service.person()).open("/gallery/Drawer");
  const finger = await fingerOn(page);
  const row = page.getByRole("button", { name: "投票" });
  // Leaves the finger down, so that the caller can look at the drawer in between and decide when
  // to lift it.
  const pull = async (from: number, to: number) => {
    await finger.down(from, 400);
    await finger.move([from, 400], [to, 400], 200);
    await page.waitForTimeout(120); // after a rest the finger has no speed
  };

  await page.getByRole("button", { name: "打开侧栏" }).tap({ trial: true }); // the page has slid in
  await pull(5, 125);
  // The finger has moved 125 - 5 = 120 pixels and the drawer is 304 wide, so its left edge stands
  // at -184. The precision of -1 allows a difference of less than 5 pixels.
  await expect.poll(async () => (await row.boundingBox())?.x).toBeCloseTo(120 - 304, -1);
  // 120 pixels are less than half the width, 152, so the drawer closes again. The next pull covers
  // 220 and opens it, and the one after that covers 180 the other way and closes it.
  await finger.up();
  await expect(row).toHaveCount(0);
  await pull(5, 225);
  await finger.up();
  await expect(row).toBeInViewport({ ratio: 1 });
  await pull(280, 100);
  await finger.up();
  await expect(row).toHaveCount(0);

  await page.getByRole("button", { name: "打开侧栏" }).tap();
  await expect(row).toBeInViewport({ ratio: 1 });
  await goBack(page);
  await expect(row).toHaveCount(0);
  // Back has closed the drawer alone, and the page beneath it is still open.
  await expect(page).toHaveURL(/gallery.Drawer/);
});

test("a wheel picker returns the row in its middle, even while it still turns", async ({ service }) => {
  const page = await service.guest("/gallery/Inputs");
  const finger = await fingerOn(page);
  await page.getByRole("button", { name: "数量" }).tap();
  const chosen = page.getByRole("option", { selected: true });
  await expect(chosen).toHaveText(/^5单/);
  await expect(chosen).toBeInViewport({ ratio: 1 });
  await waitUntilStill(page);
  const { x, y } = (await page.getByRole("button", { name: "确定" }).boundingBox()) ?? { x: 0, y: 0 };
  await finger.down(195, 800);
  await finger.move([195, 800], [195, 700], 200);
  await page.waitForTimeout(150); // after a rest the finger has no speed
  await finger.rest(195, 700);
  await finger.up();
  // A locator's tap would wait for the page to calm down, but the press has to come while the
  // wheel turns. From 5, the pull of 100 pixels upwards leads to 7.
  await finger.tap(x + 20, y + 20);
  await expect(page.getByRole("log")).toHaveText("7");
});

test("a user who scrolls a strip of chips chooses the one that comes into view", async ({ service }) => {
  const page = await service.guest("/gallery/Inputs");
  const strip = page.getByRole("tablist");
  // Scrolls by script, without a touch on a chip, so a new choice can only come from the
  // scrolling.
  await strip.evaluate((chips) => chips.scrollTo(150, 0));
  const chosen = strip.locator("[aria-selected=true]");
  await expect(chosen).not.toHaveText("王者荣耀");
  // The log shows the position among the chips, counted from 0, so the third chip would give 2.
  const index = await chosen.evaluate((chip) => [...(chip.parentElement?.children ?? [])].indexOf(chip));
  await expect(page.getByRole("log")).toHaveText(`${index}`);
});
