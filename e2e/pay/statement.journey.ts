/*
 * Books entries and a red envelope by direct calls to the service, then checks what users see and
 * do on their own pages. Amounts go in as hundredths, so 900 is shown as -9.00. The second test
 * keeps two browsers open on one envelope, so that one of them acts on an outdated view.
 */
import { expect, test } from "../journey";

test("a user's statement lists what came and went, and no longer what he removes", async ({ service }) => {
  const me = await service.person({ role: 3 });
  const { uid } = me;
  await service.call("bill", {
    uid,
    op: "consume",
    money: 900,
    subject: "打赏阿柚 玫瑰x9",
    reason: { type: "package", _bag: 1 },
  });
  await service.call("bill", { uid, op: "income", money: 7200, subject: "陪玩订单", reason: { type: "order" } });
  const page = await me.open("/balance");
  await page.getByRole("button", { name: "账目明细" }).click();
  await expect(page.getByText("礼包消费")).toBeVisible();
  await expect(page.getByText("-9.00")).toBeVisible();

  // The newest entry stands first, so this removes the income and leaves the consumption.
  await page.getByRole("button", { name: "移除" }).first().click();
  await expect(page.getByText("陪玩订单")).toBeHidden();
  await expect(page.getByText("-9.00")).toBeVisible();

  // A removed entry still counts in the sums: 72.00 remains, and another 1.00 makes 73.00.
  await page.getByRole("tab", { name: "订单收入" }).click();
  await expect(page.getByText("+ 72.00")).toHaveCount(2); // for the day and for its month
  await service.call("bill", { uid, op: "income", money: 100, subject: "陪玩订单", reason: { type: "order" } });
  await expect(page.getByText("+ 73.00")).toHaveCount(2);

  for (let day = 0; day < 15; day++) await service.call("bill", { uid, op: "consume", money: 100, subject: `第${day}天` });
  await page.getByRole("tab", { name: "交易" }).click();
  // Eleven newer entries, 第4天 to 第14天, stand above this one and push it out of view. Going to
  // another tab and back must keep the scroll position.
  const below = page.getByText("第3天");
  await expect(below).not.toBeInViewport();
  await below.scrollIntoViewIfNeeded();
  await page.getByRole("tab", { name: "订单收入" }).click();
  await page.getByRole("tab", { name: "交易" }).click();
  await expect(below).toBeInViewport();
});

test("a red envelope is settled only once, by its receiver or its sender", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "小北" })];
  await service.call("packet", { from: ann.uid, to: ben.uid, money: 520 });
  const [sender, receiver] = [await ann.open("/statement"), await ben.open("/statement")];
  for (const page of [sender, receiver]) await page.getByRole("tab", { name: "锁定" }).click();

  // The sender opens the envelope before it is returned, so the button is still there when it is
  // too late.
  await sender.getByText("给小北发红包").click();
  await receiver.getByText("来自阿柚的红包").click();
  await receiver.getByRole("button", { name: "退还红包" }).click();
  await expect(receiver.getByRole("button", { name: "没有数据" })).toBeVisible();
  await sender.getByRole("button", { name: "完成红包" }).click();
  await expect(sender.getByText("红包不存在或已处理")).toBeVisible();
  // Adds up both balances of both people, since the refund may land in either. A second settlement
  // would make 1040.
  const money = (await service.call("people", {})).filter(({ uid }) => [ann.uid, ben.uid].includes(uid));
  expect(money.reduce((sum, { money, cash }) => sum + money + cash, 0)).toBe(520);
});
