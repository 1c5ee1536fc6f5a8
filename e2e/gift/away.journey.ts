import { setAway } from "../away";
import { expect, test } from "../journey";
import { answerPayApp, openPayApp, returnFromPayApp } from "../pay/payApp";

test("a user who pays for a gift in another app for minutes gives it, and gets back the room and seat that he had lost", {
  tag: "@plain",
}, async ({ service }) => {
  const [host, ben, ann] = [await service.person(), await service.person(), await service.person({ name: "安安" })];
  const { rid } = await service.call("room", { owner: host.uid, mode: "lock" });
  const page = await ann.open(`/room/${rid}`);
  await expect(page.getByRole("button", { name: "2号麦" })).toBeVisible();
  await service.call("member", { rid, uid: ben.uid, act: "enter" });
  for (const [position, { uid: to }] of [ben, ann].entries())
    await expect(() => service.call("member", { rid, uid: host.uid, act: "sit", position: position + 1, to })).toPass();
  const seat = page.getByRole("button", { name: "2号麦" });
  await expect(seat).toContainText("安安");

  await page.getByRole("button", { name: "送礼物" }).click();
  const sheet = page.getByRole("dialog").filter({ hasText: "背包" });
  await sheet.getByRole("button", { name: "奶茶" }).click();
  await sheet.getByRole("button", { name: "赠送" }).click();
  const app = await openPayApp(page, "支付宝");
  await setAway(page, true);
  const lines = ["room", "app"] as const;
  // Keeps the phone offline until both clocks are changed.
  for (const port of lines) await service.call("cut", { port, ms: 60_000 });
  await page.evaluate(() => {
    const { now } = Date;
    Date.now = () => now() + 180_000;
  });
  await service.call("clock", { shift: 180_000 });
  expect((await service.call("roomNow", { rid })).visitors).toEqual([ben.uid]);
  for (const port of lines) await service.call("cut", { port }); // reconnecting works again
  await answerPayApp(app);
  await setAway(page, false);
  await returnFromPayApp(page);
  await expect(page.getByRole("log").getByText("安安 打赏")).toBeVisible();
  await expect(seat).toContainText("安安");
  await expect(page.getByRole("button", { name: "开麦" })).toBeVisible();
  expect((await service.call("people", {})).find(({ uid }) => uid === ben.uid)?.charm).toBe(300);
});
