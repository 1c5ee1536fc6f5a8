/*
 * Checks who may use the storage of a device when several pages are open, and what happens when
 * that storage is slow, blocked or half made. Pages of one browser context share their storage, so
 * a second page takes the device over and the first shows a heading instead. The device can be
 * taken back by a button, or returns when the other page closes.
 */
import { expect, test } from "../journey";

test("only one page at a time uses the device, the other one goes on once that is closed, and another device is not affected", async ({
  service,
}) => {
  const ann = await service.person();
  const first = await ann.open();
  const second = await first.context().newPage();
  const moved = { name: "Quorin 已在另一个页面打开" };

  await second.goto(service.address);
  await expect(first.getByRole("heading", moved)).toBeVisible();

  await first.getByRole("button", { name: "在这里继续" }).click();
  await expect(second.getByRole("heading", moved)).toBeVisible();
  await expect(first.getByRole("tab", { name: "我的" })).toBeVisible();

  // Another device number has its own storage, so both pages can run side by side.
  await second.goto(`${service.address}/?device=2`);
  await expect(second.getByRole("tab", { name: "我的" })).toBeVisible();
  // Gives the first page time to notice the other one. It is visible already, so an immediate
  // check would prove nothing.
  await second.waitForTimeout(1000);
  await expect(first.getByRole("tab", { name: "我的" })).toBeVisible();

  // Has no device number in its address and so competes with the first page again.
  const third = await first.context().newPage();
  await third.goto(service.address);
  await expect(first.getByRole("heading", moved)).toBeVisible();
  await third.close();
  await expect(first.getByRole("tab", { name: "我的" })).toBeVisible();
});

test("a page whose storage loads late does not take the device from a newer page", async ({ service }) => {
  await service.call("fault", { path: "assets/worker", delay: 3000, times: 1 });
  const first = await (await service.person()).open();
  // Called without a fault, this returns those not used up yet. None left means that the first
  // page has met the delay, so the second really is the newer one.
  await expect.poll(async () => (await service.call("fault", {})).length).toBe(0); // the delayed request is on its way
  const second = await first.context().newPage();
  await second.goto(service.address);
  await expect(first.getByRole("heading", { name: "Quorin 已在另一个页面打开" })).toBeVisible();
  await expect(second.getByRole("tab", { name: "我的" })).toBeVisible();
});

test("a browser that blocks all storage says why the app does not start", async ({ service }) => {
  const page = await service.guest("/phoneauth");
  // Takes effect from the next load, which is why the app is opened afterwards. Even reading one
  // of the three names then throws.
  await page.addInitScript(() => {
    const refuse = () => {
      throw new DOMException("Access is denied for this document.", "SecurityError");
    };
    for (const storage of ["localStorage", "sessionStorage", "indexedDB"])
      Object.defineProperty(globalThis, storage, { get: refuse });
  });
  await page.goto(service.address);
  await expect(page.getByRole("heading", { name: "Quorin 没能启动" })).toBeVisible();
});

test("a phone whose very first start was interrupted still gets its storage", async ({ service }) => {
  const [ann, fan] = [await service.person(), await service.person()];
  const page = await service.guest("/phoneauth");
  await page.evaluate(async () => {
    // Rebuilds what an interrupted start leaves behind: the device's folder exists, but its inner
    // folder holds a single file. It has to be there before the app first runs.
    const device = await (await navigator.storage.getDirectory()).getDirectoryHandle(".device-1", { create: true });
    await (await device.getDirectoryHandle(".opaque", { create: true })).getFileHandle("one", { create: true });
  });
  await service.call("message", { from: fan.uid, to: ann.uid, content: "在吗" });
  await page.goto(`${service.address}/?as=${await service.call("ticket", { uid: ann.uid })}`);
  // The unread message is counted, so the app has started and received it in spite of the
  // leftovers.
  await expect(page.getByRole("tab", { name: "聊天" })).toHaveText("1");
});
