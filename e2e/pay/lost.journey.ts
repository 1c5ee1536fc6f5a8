import type { Page } from "@playwright/test";
import { expect, type Person, type Service, test } from "../journey";
import { answerPayApp, openPayApp, returnFromPayApp } from "./payApp";

const tap = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).last().click();
const moneyOf = async (service: Service, { uid }: Person) =>
  (await service.call("people", {})).find((one) => one.uid === uid)?.money;

async function couple(service: Service) {
  const [ann, ben] = [await service.person({ name: "阿柚", money: 30_000 }), await service.person({ name: "小北" })];
  await service.call("learn", { uid: ben.uid, cid: 2, price: 1000 });
  const page = await ann.open("/?gallery");
  const reopen = () => page.goto(`${service.address}/?gallery`).then(() => page.waitForFunction(() => "gallery" in globalThis));
  return { ann, ben, page, reopen };
}

async function give(page: Page, uid: number) {
  await page.evaluate((uid) => void gallery.getManager("gift").showPrivateGiftPanel({ uid }), uid);
  await tap(page, /^奶茶 6元/); // with the price, because the bag has an item of the same name
  await tap(page, /^赠送 \d/);
}

const purchases = {
  "a gift": { buy: give, done: (page: Page) => page.getByText("已打赏成功") },
  "an envelope": {
    async buy(page: Page, uid: number, isFirst: boolean) {
      const to = { type: "private" as const, targetId: uid };
      await page.evaluate((to) => void gallery.getManager("chat").openPackageScreen(to), to);
      await tap(page, "66");
      await tap(page, "塞钱进红包");
      if (isFirst) await tap(page, "账户余额");
    },
    done: (page: Page) => page.getByText("已打赏成功"),
  },
  "an order": {
    async buy(page: Page, uid: number) {
      await page.evaluate((uid) => void gallery.getManager("order").openOrderScreen({ uid }), uid);
      await tap(page, "立即邀约");
    },
    done: (page: Page) => page.getByPlaceholder("请输入内容..."),
  },
};

for (const [what, { buy, done }] of Object.entries(purchases)) {
  test(`${what} whose response got lost is paid once, also after a restart with another clock`, { tag: "@plain" }, async ({
    service,
    plain,
  }) => {
    const { ann, ben, page, reopen } = await couple(service);
    const isOrder = what === "an order";
    await service.call("put", { uid: ann.uid, cid: 51 }); // a coupon, which a gift's lost payment uses up
    await service.call("fault", { path: "pay/create", answer: "cut", times: plain ? 1 : 2 });
    if (isOrder) await service.call("fault", { path: "order/info", answer: 500, times: 1 }); // or else the form would see that the order is paid, and close
    await buy(page, ben.uid, true);
    await expect(page.getByText("服务器连接失败")).toBeVisible();
    const left = await moneyOf(service, ann);
    expect(left).toBeLessThan(30_000);
    if (isOrder) await expect.poll(() => service.call("fault", {})).toEqual([]);
    await page.clock.setSystemTime(Date.now() + 3_600_000); // the user has set the clock meanwhile
    await reopen();
    await buy(page, ben.uid, false);
    await expect(page.getByText(/^刚才那.+已经.*成功/)).toBeVisible();
    await tap(page, "不用了");
    await expect(done(page)).toBeVisible();
    expect(await moneyOf(service, ann)).toBe(left);
  });
}

test("a buyer who tries again after a lost response reads what became of his payment, and chooses", { tag: "@plain" }, async ({
  service,
  plain,
}) => {
  const { ann, ben, page, reopen } = await couple(service);
  const times = plain ? 1 : 2;
  await service.call("fault", { path: "pay/create", answer: 500, times });
  await give(page, ben.uid);
  await expect(page.getByText("服务器")).toBeVisible();
  await reopen();
  await give(page, ben.uid);
  if (plain) {
    await expect(page.getByText("账目明细里也还没有这笔6.00元的记录")).toBeVisible();
    await tap(page, "再支付一次");
  }
  await expect(page.getByText("已打赏成功")).toBeVisible();
  expect(await moneyOf(service, ann)).toBe(29_400);

  await service.call("fault", { path: "pay/create", answer: "cut", times });
  await give(page, ben.uid);
  await expect(page.getByText("288.00")).toBeVisible();
  await service.call("fault", { path: "account/money", answer: 500, times: 9 });
  await tap(page, "赠送 6元");
  await expect(page.getByText(plain ? "可能会重复支付" : "没有重复扣款")).toBeVisible();
  await tap(page, "再支付一次");
  await expect(page.getByText("已打赏成功")).toBeVisible();
  expect(await moneyOf(service, ann)).toBe(28_200);
});

test("a gift for a whole room is paid once, even if a receiver stands up before the sender tries again", {
  tag: "@plain",
}, async ({ service, plain }) => {
  const [host, ben, ann] = [await service.person(), await service.person(), await service.person({ money: 5000 })];
  const { rid } = await service.call("room", { owner: host.uid, seats: 8, package: 1 });
  await service.call("member", { rid, uid: ben.uid, act: "enter" });
  await service.call("member", { rid, uid: ben.uid, act: "sit", position: 2 });
  const page = await ann.open(`/room/${rid}`);
  await page.getByRole("button", { name: "送礼物" }).click();
  await service.call("fault", { path: "pay/create", answer: "cut", times: plain ? 1 : 2 });
  await tap(page, /^赠送 2/);
  await expect(page.getByText("服务器连接失败")).toBeVisible();
  await service.call("member", { rid, uid: ben.uid, act: "stand" });
  await tap(page, /^赠送 1/);
  await expect(page.getByText(/^刚才那.+已经.*成功/)).toBeVisible();
  await tap(page, "不用了");
  await expect(page.getByText("已打赏成功")).toBeVisible();
  expect(await moneyOf(service, ann)).toBe(4800);
});

test("keys whose response got lost are bought once, even if they have opened their boxes already", { tag: "@plain" }, async ({
  service,
  plain,
}) => {
  const ann = await service.person({ money: 100_000 });
  await service.call("put", { uid: ann.uid, cid: 4, number: 5 });
  const page = await ann.open("/?gallery");
  await page.evaluate(() => void gallery.getManager("vip").show());
  await tap(page, "金箱子");
  // Waits for the dialog, because the mall below has buttons with the same names.
  await expect(page.getByText("连开5个")).toBeVisible();
  await service.call("fault", { path: "pay/create", answer: "cut", times: plain ? 1 : 2 });
  for (const _ of "12") await tap(page, "减少");
  await tap(page, "连开3个");
  await tap(page, "确定");
  await expect(page.getByText("服务器连接失败")).toBeVisible();
  await tap(page, "连开2个");
  await tap(page, "确定");
  await expect(page.getByText("x3")).toBeVisible();
  await tap(page, "不用了");
  await expect.poll(() => page.getByText("连开2个").count()).toBe(0);
  expect(await moneyOf(service, ann)).toBe(100_000 - 19_800);
});

test("a payment that arrives late does not count as the next one", { tag: "@plain" }, async ({ service, plain }) => {
  const [ann, ben, cat] = [await service.person(), await service.person(), await service.person()];
  const page = await ann.open("/?gallery");
  await give(page, ben.uid);
  const first = await openPayApp(page, "支付宝");
  await first.getByRole("button", { name: "确认付款" }).waitFor();
  const cashier = first.url();
  await returnFromPayApp(page);
  await tap(page, "放弃");
  await expect(page.getByRole("status").getByText(plain ? /^支付可能会有延迟/ : "支付已取消")).toBeVisible(); // the dialog may still show it, too
  await give(page, cat.uid);
  const second = await openPayApp(page, "微信");
  if (plain) {
    const late = await page.context().newPage(); // simulates a payment app that is still open
    await late.goto(cashier);
    await late.getByRole("button", { name: "确认付款" }).click();
    await late.close();
    await returnFromPayApp(page);
    await tap(page, "是上一次的");
  }
  await answerPayApp(second);
  await (plain ? tap(page, "再试一次") : returnFromPayApp(page));
  await expect(page.getByText("已打赏成功")).toBeVisible();
  const people = await service.call("people", {});
  expect(people.find(({ uid }) => uid === cat.uid)?.charm).toBe(300);
});
