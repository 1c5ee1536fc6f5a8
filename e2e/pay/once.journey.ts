import { expect, test } from "../journey";

test("a purchase whose answers got lost is paid once, however often its buyer tries", async ({ service }) => {
  const [me, host] = [await service.person({ money: 60_000 }), await service.person()];
  const balance = async () => (await service.call("people", {})).find(({ uid }) => uid === me.uid)?.money;
  const page = await me.open("/?gallery");
  await page.waitForFunction(() => "gallery" in globalThis);
  const buy = () =>
    page.evaluate((to) => {
      const purchase = { type: "defend", money: 5200, way: "available", params: { defend: 3, to } };
      return gallery.getManager("pay").pay(purchase, new AbortController().signal);
    }, host.uid);

  await service.call("fault", { path: "pay/create", answer: "cut", times: 1 });
  expect(await buy()).toBe(true);
  expect(await balance()).toBe(54_800);

  await service.call("fault", { path: "pay/create", answer: "cut", times: 2 });
  expect(await buy()).toBe(false);
  expect(await buy()).toBe(true);
  expect(await balance()).toBe(49_600);
});

test("a coupon that a lost try has used up is not made up for with money", async ({ service }) => {
  const [me, host] = [await service.person({ money: 60_000 }), await service.person({ name: "小北" })];
  await service.call("put", { uid: me.uid, cid: 56 });
  const page = await me.open("/?gallery");
  await page.waitForFunction(() => "gallery" in globalThis);
  await page.evaluate((uid) => void gallery.getManager("main").openUserDefendBuyShowModalBottomSheet({ uid }), host.uid);
  await service.call("fault", { path: "pay/create", answer: "cut", times: 2 });
  await page.getByRole("button", { name: "立即开通" }).click();
  await page.getByRole("button", { name: "续费小甜心" }).click();
  await expect(page.getByText("开通成功")).toBeVisible();
  expect((await service.call("people", {})).find(({ uid }) => uid === me.uid)?.money).toBe(9000);
});
