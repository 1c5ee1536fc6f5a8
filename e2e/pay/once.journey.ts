import { expect, test } from "../journey";

test("a gift whose response got lost is given once", { tag: "@plain" }, async ({ service, plain }) => {
  const [ann, ben] = [await service.person({ money: 5000 }), await service.person()];
  const page = await ann.open("/?gallery");
  await page.evaluate((uid) => void gallery.getManager("gift").showPrivateGiftPanel({ uid }), ben.uid);
  await page.getByRole("button", { name: "奶茶" }).click();
  await service.call("fault", { path: "pay/create", answer: "cut", times: 1 });
  await page.getByRole("button", { name: "赠送 6元" }).click();
  await expect(page.getByText(plain ? "44.00" : "已打赏成功")).toBeVisible();
  expect((await service.call("people", {})).find(({ uid }) => uid === ann.uid)?.money).toBe(4400);
});

test("a purchase whose responses got lost is paid once, however often the buyer tries", async ({ service }) => {
  const [me, host] = [await service.person({ money: 60_000 }), await service.person()];
  const balance = async () => (await service.call("people", {})).find(({ uid }) => uid === me.uid)?.money;
  const page = await me.open("/?gallery");
  const buy = () =>
    page.evaluate(async (to) => {
      const params = { defend: 3, to, cid: 0, duction_money: 0 };
      const purchase = { type: "defend", money: 5200, way: "available", params, about: undefined } as const;
      return gallery.getManager("pay").pay(purchase, new AbortController().signal);
    }, host.uid);

  await service.call("fault", { path: "pay/create", answer: "cut", times: 1 });
  await expect(buy()).resolves.toBe(true);
  expect(await balance()).toBe(54_800);

  await service.call("fault", { path: "pay/create", answer: "cut", times: 2 });
  await expect(buy()).resolves.toBe(false);
  await expect(buy()).resolves.toBe(true);
  expect(await balance()).toBe(49_600);
});

test("a buyer whose lost payment has used up a coupon does not pay again without it", async ({ service }) => {
  const [me, host] = [await service.person({ money: 60_000 }), await service.person({ name: "小北" })];
  await service.call("put", { uid: me.uid, cid: 56 });
  const page = await me.open("/?gallery");
  await page.evaluate((uid) => void gallery.getManager("main").openUserDefendBuyShowModalBottomSheet({ uid }), host.uid);
  await service.call("fault", { path: "pay/create", answer: "cut", times: 2 });
  await page.getByRole("button", { name: "立即开通" }).click();
  await page.getByRole("button", { name: "续费小甜心" }).click();
  await expect(page.getByText("刚才那次支付已经成功")).toBeVisible();
  await page.getByRole("button", { name: "不用了" }).click();
  await expect(page.getByText("开通成功")).toBeVisible();
  expect((await service.call("people", {})).find(({ uid }) => uid === me.uid)?.money).toBe(9000);
});

test("a user who gives the same gift again after a lost response gives it twice", async ({ service }) => {
  const [ann, ben] = [await service.person({ money: 5000 }), await service.person()];
  const page = await ann.open("/?gallery");
  await page.evaluate((uid) => void gallery.getManager("gift").showPrivateGiftPanel({ uid }), ben.uid);
  await page.getByRole("button", { name: "奶茶" }).click();
  await service.call("fault", { path: "pay/create", answer: "cut", times: 2 });
  const give = page.getByRole("button", { name: "赠送 6元" });
  await give.click();
  await expect(page.getByText("44.00")).toBeVisible();
  await give.click();
  await expect(page.getByText("赠送 奶茶 x1，6.00元。")).toBeVisible();
  await page.getByRole("button", { name: "再支付一次" }).click();
  await expect(page.getByText("已打赏成功")).toBeVisible();
  const people = await service.call("people", {});
  expect([ann, ben].map(({ uid }) => people.find((one) => one.uid === uid)).map((one) => one && one.money + one.charm)).toEqual([
    3800, 600,
  ]);
});
