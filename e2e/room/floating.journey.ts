import type { Locator } from "@playwright/test";
import { fingerOn } from "../finger";
import { expect, goBack, test } from "../journey";
import { openRoomSeated } from "./openRoomSeated";

test("a room goes on in a small window, which its user drags, taps to return, and closes", { tag: "@native" }, async ({
  service,
  native,
}) => {
  const { rid, host, guest, page } = await openRoomSeated(service);
  await service.call("relation", { uid: guest.uid, act: "befriend", to: host.uid });
  await service.call("message", { from: host.uid, to: guest.uid, content: "来啦" });
  const keyboard = (height: number) =>
    page.evaluate((height) => {
      Object.defineProperty(visualViewport, "height", { value: innerHeight - height, configurable: true });
      visualViewport?.dispatchEvent(new Event("resize"));
    }, height);
  await page.getByRole("button", { name: "发言" }).click();
  await expect(page.getByRole("textbox")).toBeFocused();
  await keyboard(300);
  await keyboard(0); // closing the keyboard also closes an empty text field
  await expect(page.getByRole("textbox")).toHaveCount(0);
  await page.getByRole("button", { name: "返回" }).click();
  const float = page.getByRole("button", { name: /^回到/ });
  await expect(float).toContainText("小屋");

  const finger = await fingerOn(page);
  await finger.swipe([200, 757], [380, 900], 150);
  await expect(float).toBeInViewport({ ratio: 1 });
  const isInCorner = () => expect.poll(() => float.boundingBox()).toMatchObject({ x: 390 - 200, y: 844 - 46 });
  await isInCorner();

  await finger.down(300, 820);
  await finger.move([300, 820], [200, 600], 150);
  await finger.move([200, 600], [300, 820], 150);
  await finger.rest(300, 820);
  await finger.up();
  await expect(page).toHaveURL(/room/); // a drag that ends where it began is a tap
  await goBack(page);
  await isInCorner();
  await float.tap();
  await expect(page.getByRole("button", { name: "2号麦" })).toContainText("阿哲");
  await expect(page.getByRole("log")).toContainText("阿哲");
  await expect(float).toHaveCount(0);
  await goBack(page);
  await isInCorner();
  if (native) {
    await page.goBack(); // the app goes to the background, and the room goes on
    await expect.poll(() => page.evaluate(() => globalThis.phone?.calls.some(([, name]) => name === "backToHome"))).toBe(true);
  }
  await page.getByRole("tab", { name: "聊天" }).tap();
  await page.getByRole("article").filter({ hasText: "来啦" }).getByRole("button").first().tap();
  await page.getByRole("textbox").fill("在房间里呢");
  await keyboard(500);
  await expect(float).toHaveCount(0); // hidden, because the keyboard leaves too little space
  await keyboard(300);
  await page.getByRole("button", { name: "发送" }).tap(); // the small window does not cover it
  await expect(page.getByRole("paragraph").filter({ hasText: "在房间里呢" })).toBeVisible();
  expect((await service.call("roomNow", { rid })).visitors).toHaveLength(1);

  await page.getByRole("button", { name: "离开房间" }).tap();
  await expect(float).toHaveCount(0);
  await expect.poll(async () => (await service.call("roomNow", { rid })).visitors).toEqual([]);
});

test("a user who reloads another page stays in his room, on his seat", { tag: "@native" }, async ({ service }) => {
  const { rid, guest, page } = await openRoomSeated(service);
  await page.getByRole("button", { name: "返回" }).click();
  await page.reload();
  await page.getByRole("button", { name: "回到小屋" }).tap();
  await expect(page.getByRole("button", { name: "2号麦" })).toContainText("阿哲");
  expect((await service.call("roomNow", { rid })).seats[2]?.uid).toBe(guest.uid);
  await page.getByRole("button", { name: "开麦" }).tap();
  await expect(page.getByRole("button", { name: "闭麦" })).toHaveAttribute("data-on", "page"); // the user can be heard
});

test("on a phone with a home bar the small window of a room does not cover the bars of the mall", async ({ service }) => {
  const { guest, page } = await openRoomSeated(service);
  await service.call("put", { uid: guest.uid, cid: 11 });
  const phone = await page.context().newCDPSession(page);
  await phone.send("Emulation.setSafeAreaInsetsOverride", { insets: { bottom: 34, bottomMax: 34 } });
  await page.getByRole("button", { name: "返回" }).click();
  await page.getByRole("tab", { name: "我的" }).tap();
  await page.getByRole("button", { name: "会员商城" }).tap();
  const float = page.getByRole("button", { name: /^回到/ });
  const gapAbove = (bar: Locator) => async () => {
    const [over, under] = await Promise.all([float.boundingBox(), bar.boundingBox()]);
    return over && under ? under.y - over.y - over.height : -1;
  };
  await expect.poll(gapAbove(page.locator("footer").filter({ hasText: "合成规则" }))).toBeGreaterThanOrEqual(0);
  await page.getByRole("tab", { name: "贵族" }).tap();
  const buy = page.getByRole("button", { name: "立即开通" });
  await expect(buy).toBeInViewport({ ratio: 1 });
  await expect.poll(gapAbove(buy)).toBeGreaterThanOrEqual(0);
});
