import { expect, test } from "vitest";
import { somebody } from "../server/testClient";
import { bills } from "../world/money/purse";
import { sale } from "../world/money/sales";
import "./pay";
import "./statement";

const form = (fields: Record<string, string | number>) =>
  new URLSearchParams(Object.entries(fields).map(([k, v]) => [k, `${v}`]));

test("a hundred purchases at once take what the balance has, to the cent, and hand over only what was paid", async () => {
  const { me, ask } = somebody({ money: 2000 });
  let handed = 0;
  sale("test-sweet", () => ({ price: 33, subject: "糖", hand: () => handed++ }));
  const buy = () => ask("pay/create", form({ platform: "available", type: "test-sweet", money: 33, params: "{}" }));
  const answers = await Promise.all(Array.from({ length: 100 }, buy));
  expect(answers.filter(({ success }) => success)).toHaveLength(60);
  expect([me.money, handed, bills.before(me.uid).length]).toEqual([20, 60, 60]);
});

test("nobody removes or settles what belongs to others", async () => {
  const [ann, ben] = [somebody({ money: 100 }), somebody()];
  sale("test-stone", () => ({ price: 100, subject: "石头", hand() {} }));
  await ann.ask("pay/create", form({ type: "test-stone", money: 100 }));
  const [bill] = bills.before(ann.me.uid);
  const remove = form({ id: bill?.id ?? 0, dateline: bill?.dateline ?? 0 });
  expect(await ben.ask("account/moneyLogRemove", remove)).toMatchObject({ success: false });
  expect((await ann.ask("account/money/?type=all")).data).toHaveLength(1);
  expect(await ann.ask("account/moneyLogRemove", remove)).toMatchObject({ success: true });
  expect((await ann.ask("account/money/?type=all")).data).toEqual([]);
});
