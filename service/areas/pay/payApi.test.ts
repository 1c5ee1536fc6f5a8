import { expect, test } from "vitest";
import type { PurchaseKind } from "../../../wire/purchases";
import { createTestClient, createTestUser } from "../../server/testClient";
import { Refusal } from "../../world/Refusal";
import { cashierKeyFor, settlePayment } from "./payOrders";
import { bills } from "./purse";
import { type PurchaseQuote, registerSale } from "./sales";
import "./payApi";
import "./statementApi";

/** Registers a kind of purchase that only this test knows. */
const sell = (type: string, offer: () => PurchaseQuote) => registerSale(type as PurchaseKind, offer);
const form = (fields: Record<string, string | number>) =>
  new URLSearchParams(Object.entries(fields).map(([k, v]) => [k, `${v}`]));
const purchase = (fields: Record<string, string | number>) => form({ platform: "available", params: "{}", ...fields });

test("a hundred purchases at once spend what the balance has, and deliver only what was paid", async () => {
  const { me, ask } = createTestUser({ money: 2000 });
  let handed = 0;
  sell("test-sweet", () => ({ price: 33, subject: "糖", fulfill: () => handed++ }));
  const buy = () => ask("pay/create", purchase({ type: "test-sweet", money: 33 }));
  const answers = await Promise.all(Array.from({ length: 100 }, buy));
  expect(answers.filter(({ success }) => success)).toHaveLength(60);
  expect([me.money, handed, bills.before(me.uid).length]).toEqual([20, 60, 60]);
  expect((await ask("account/money?type=all")).data).toHaveLength(60); // without a page number all are returned
});

test("a purchase at another price than the one shown is refused", async () => {
  const { me, ask } = createTestUser({ money: 500 });
  sell("test-tea", () => ({ price: 200, subject: "茶", fulfill() {} }));
  const prices = [
    [{}, "请求有误，请重新打开页面后再试"],
    [{ money: "" }, "请求有误，请重新打开页面后再试"],
    [{ money: "a" }, "请求有误，请重新打开页面后再试"],
    [{ money: -200 }, "请求有误，请重新打开页面后再试"],
    [{ money: 200.5 }, "请求有误，请重新打开页面后再试"],
    [{ money: 199 }, "价格已变动，请重新打开后再试"],
  ] as const;
  for (const [shown, msg] of prices) {
    const answers = ["pay/create", "pay/token"].map((path) => ask(path, purchase({ type: "test-tea", ...shown })));
    expect(await Promise.all(answers)).toMatchObject([{ msg }, { msg }]);
  }
  expect(me.money).toBe(500);
});

test("a payment app pays a purchase once, even if the buyer starts it several times", async () => {
  const { me, ask } = createTestUser();
  let [left, price] = [1, 300];
  sell("test-vase", () => {
    if (!left) throw new Refusal("已售罄");
    return { price, subject: "花瓶", fulfill: () => left-- };
  });
  const begin = async (more = {}) => {
    const token = `${(await ask("pay/token", purchase({ type: "test-vase", money: 300, ...more }))).data}`;
    return token && cashierKeyFor(token);
  };
  const idOf = (key: string) => Number(key.split(".")[1]);
  const answer = async (path: string, id: number) => (await ask(path, form({ id }))).msg;

  const [first, second] = [await begin(), await begin()];
  expect(idOf(second)).toBe(idOf(first));
  expect(() => settlePayment(first, true)).toThrow("已失效"); // the second request has replaced this key
  settlePayment(second, true);
  expect(() => settlePayment(second, true)).toThrow("已失效");
  expect([me.money, left, await begin({ id: idOf(second) })]).toEqual([0, 0, ""]);

  left = 1;
  const dearer = await begin();
  price = 301;
  settlePayment(dearer, true);
  expect([me.money, left]).toEqual([300, 1]);
  expect(await answer("pay/return", idOf(dearer))).toBe("价格已变动，请重新打开后再试。款项已存入你的余额");

  price = 300;
  const late = await begin();
  await ask("pay/create", purchase({ type: "test-vase", money: 300 }));
  expect(() => settlePayment(late, true)).toThrow("已失效"); // paid from the balance meanwhile
  expect([me.money, left]).toEqual([0, 0]);
  expect(await createTestUser().ask("pay/close", form({ id: idOf(late) }))).toMatchObject({ success: false });
});

test("youth mode refuses deposits, and allows payments from the balance", async () => {
  const { me, ask } = createTestUser({ money: 500 });
  sell("test-kite", () => ({ price: 200, subject: "风筝", fulfill() {} }));
  const { data: early } = await ask("pay/token", purchase({ type: "test-kite", money: 200 }));
  me.minor = true;
  expect(() => cashierKeyFor(early)).toThrow("未成年人");
  const pay = async (path: string) => (await ask(path, purchase({ type: "test-kite", money: 200 }))).msg;
  expect([await pay("pay/token"), await pay("pay/create"), me.money]).toEqual(["未成年人保护模式下不能充值", "", 300]);
});

test("a user cannot remove another user's bill", async () => {
  const [ann, ben] = [createTestUser({ money: 100 }), createTestUser()];
  sell("test-stone", () => ({ price: 100, subject: "石头", fulfill() {} }));
  await ann.ask("pay/create", purchase({ type: "test-stone", money: 100 }));
  const [bill] = bills.before(ann.me.uid);
  const remove = form({ id: bill?.id ?? 0, dateline: bill?.dateline ?? 0 });
  expect(await ben.ask("account/moneyLogRemove", remove)).toMatchObject({ success: false });
  expect((await ann.ask("account/money/?type=all")).data).toHaveLength(1);
  expect(await ann.ask("account/moneyLogRemove", remove)).toMatchObject({ success: true });
  expect((await ann.ask("account/money/?type=all")).data).toEqual([]);
});

test.each(["", "{", "null", "pays=true"])("the simulated payment app refuses the body %j", async (body) => {
  expect(await createTestClient()("pay./cashier?key=made-up", body)).toMatchObject({ success: false });
});
