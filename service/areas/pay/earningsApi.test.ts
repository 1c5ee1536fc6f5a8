import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import { shiftClock } from "../../world/clock";
import { finishIdentityCheck, startIdentityCheck } from "../../world/identities";
import { returnWithdrawal } from "./withdrawals";
import "./earningsApi";

const form = (fields: Record<string, string | number>) =>
  new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, `${value}`])).toString();
const bank = {
  bankname: "招商银行",
  banknum: "6225880012345678",
  bankcity: "湖北省,武汉市",
  bankposition: "光谷支行",
  alicard: "a@b.cn",
};

test("income is paid only to an account in the owner's name, and not more than he has", async () => {
  const { me, ask } = createTestUser({ cash: 30_000, charm: 12_000 });
  const set = (name: string) => ask("account/bankcardset?v=4", form({ ...bank, name }));
  const take = (money: number, from = "cash", name = "林小柚") => ask("pay/bankcash", form({ money, name, cash_from: from }));
  const state = async () => ((await ask("account/bankcard?v=3")).data as { state: number }).state;
  expect(await set("林小柚")).toMatchObject({ success: false });
  finishIdentityCheck(startIdentityCheck(me, { name: "林小柚", number: "110101199003071234" }), true);
  await set("别人");
  shiftClock(31_000);
  expect([await state(), (await take(10_000, "cash", "别人")).success]).toEqual([2, false]);
  await set("林小柚");
  expect([await state(), (await take(10_000)).success]).toEqual([1, false]);
  shiftClock(31_000);
  expect(await state()).toBe(3);
  for (const [money, from] of [
    [9_999, "cash"],
    [30_001, "cash"],
    [-10_000, "cash"],
    [10_000.5, "cash"],
    [12_001, "cash_b"],
    [10_000, "money"],
  ] as const)
    expect(await take(money, from)).toMatchObject({ success: false });
  expect(await Promise.all([take(20_000), take(20_000), take(12_000, "cash_b")])).toMatchObject([
    { success: true },
    { success: false },
    { success: true },
  ]);
  expect([me.cash, me.charm]).toEqual([10_000, 0]);
  for (let times = 0; times < 2; times++) returnWithdrawal(me);
  expect([me.cash, me.charm]).toEqual([10_000, 12_000]);
});

test("a member's whole income goes to the head of his guild", async () => {
  const { me, ask } = createTestUser({ cash: 500 });
  expect(await ask("pay/pooling", form({ cash_from: "cash" }))).toMatchObject({ success: false });
  expect(await ask("broker/join", form({ bid: 7 }))).toMatchObject({ success: false, msg: "公会ID不存在" });
  expect(await ask("broker/join", form({ bid: 1001 }))).toMatchObject({ data: "已加入晚风公会" });
  const { accounts } = await import("../../world/accounts");
  const head = accounts.get(110000007) ?? accounts.create({ uid: 110000007 });
  const before = head.cash;
  const once = "a word of its own";
  expect(await ask("pay/pooling", form({ cash_from: "cash", once }))).toMatchObject({ success: true });
  expect(await ask("pay/bankcash", form({ money: 10_000, name: me.name, cash_from: "cash", once }))).toMatchObject({
    success: false,
  });
  expect([me.cash, head.cash - before]).toEqual([0, 500]);
});
