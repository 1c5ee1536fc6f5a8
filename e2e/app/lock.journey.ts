/*
 * Sends the app to the background for just over a minute and checks both ways out of the lock: a
 * repeated fingerprint check, and a new login that starts at the first tab again. The
 * fingerprint's result is a variable in the page, which the test changes between the steps.
 */
import { setAway } from "../away";
import { expect, test } from "../journey";

/** Replaces the phone's fingerprint check, whose result is `finger`. */
const settings = `gallery.registerManager("settings", {
  isUsed: () => true, canUseBioLogin: async () => true, authBio: async () => window.finger })`;

test("after a minute away the app opens only with its user's fingerprint, or after a new login", async ({ service }) => {
  const page = await (await service.person({ name: "阿柚" })).open("/?gallery&platform=ios");
  const mine = page.getByRole("tab", { name: "我的" });
  await mine.click();
  await page.evaluate(settings);
  const leaveForAWhile = async () => {
    await setAway(page, true);
    await setAway(page, false, { later: 61_000 });
  };

  // `window.finger` is not set yet, which counts as a failed check, so the lock stays and offers
  // another try.
  await leaveForAWhile();
  const lock = page.getByRole("dialog", { name: "已锁定" });
  await expect(lock.getByText("重试")).toBeVisible();
  await page.evaluate("window.finger = true");
  await lock.getByText("重试").click();
  await expect(lock).toBeHidden();

  await page.evaluate("window.finger = false");
  await leaveForAWhile();
  await lock.getByText("重新登录").click();
  await expect(lock).toBeHidden();
  await expect(page.getByRole("tab", { name: "广场" })).toHaveAttribute("aria-selected", "true");
});
