import { afterEach, expect, test, vi } from "vitest";
import "./ordersApi";
import type { OpenState, OrderState } from "../../../wire/orders";
import { somebody } from "../../server/testClient";
import { type Account, accounts } from "../../world/accounts";
import { now, shiftClock } from "../../world/clock";
import { learn, waysFor } from "../companions/crafts";
import { heldOf } from "../pay/held";
import { buy } from "../pay/purse";
import { offerOf } from "../pay/sales";
import { createOrder } from "./createOrder";
import { moveOrder, steps } from "./moveOrder";
import { findOrder } from "./orders";

afterEach(() => vi.useRealTimers());

const skill = 2;
const [way] = waysFor(skill, 2000);

function couple() {
  const [ann, ben] = [somebody({ money: 10_000 }), somebody({ role: 3 })];
  learn(ben.me, { cid: skill, level: "", photos: [], voice: "", description: "", tags: [], ways: waysFor(skill, 2000) });
  const send = (begin = 0) => createOrder(ann.me, { companion: ben.me.uid, way: way?.cid ?? 0, num: 2, begin });
  const pay = (id: number) => buy(ann.me, offerOf("order", ann.me, { id }));
  /** On the usual way to a state, paid. */
  const bring = (state: OrderState): number => {
    if (state === "sent") {
      const { id } = send();
      pay(id);
      return id;
    }
    const [by, [before = "sent"]] = steps[state];
    return moveOrder(by, { id: bring(before) }, state).id;
  };
  return { ann, ben, send, pay, bring };
}

const sum = (...people: Account[]) => people.reduce((sum, who) => sum + who.money + who.cash + heldOf(who), 0);

const open: OpenState[] = ["sent", "accept", "service_god", "service_reject", "service_accept", "service_time"];

test.each([...open, "refund", "refund_reject", "appeal"] as const)("an order in %s comes to an end by itself", async (state) => {
  vi.useFakeTimers();
  const { ann, ben, bring } = couple();
  const id = bring(state);
  expect([heldOf(ann.me), sum(ann.me, ben.me)]).toEqual([4000, 10_000]);
  for (let days = 0; days < 5; days++) {
    shiftClock(86_400_000);
    await vi.advanceTimersByTimeAsync(1);
  }
  expect(findOrder(id)?.state).toMatch(/^(timeout|refund_accept|service_complete)$/);
  expect([heldOf(ann.me), sum(ann.me, ben.me)]).toEqual([0, 10_000]);
});

test("nobody waits for a companion before the order begins", async () => {
  vi.useFakeTimers();
  const { send, pay } = couple();
  const { id } = send(now() / 1000 + 3 * 86_400);
  pay(id);
  moveOrder("companion", { id }, "accept");
  shiftClock(2 * 86_400_000);
  await vi.advanceTimersByTimeAsync(1);
  expect(findOrder(id)?.state).toBe("accept");
});

test("only its two sides read and move an order, each his own way, and it is paid once", async () => {
  const { ann, ben, send, pay } = couple();
  const eve = somebody();
  const { id: oid } = send();
  const read = async ({ ask }: typeof eve) => (await ask("order/info", new URLSearchParams({ oid: `${oid}` }))).success;
  const move = async ({ ask }: typeof eve, state: string) =>
    (await ask("order/modState/?v=1", new URLSearchParams({ oid: `${oid}`, state }))).success;
  expect([await read(ann), await read(ben), await read(eve)]).toEqual([true, false, false]);
  expect(await move(ben, "accept")).toBe(false);
  pay(oid);
  expect(() => pay(oid)).toThrow("订单已支付");
  expect([await read(ben), await move(eve, "accept"), await move(ann, "accept"), await move(ben, "cancel")]).toEqual([
    true,
    false,
    false,
    false,
  ]);
  const steps = [
    [ben, "accept", true],
    [ben, "accept", true], // the tap came twice
    [ann, "refund", false],
    [ben, "service_god", true],
    [ann, "service_accept", true],
    [ann, "service_reject", true], // another card asks the same: the first answer holds
    [ben, "service_complete", false],
    [ben, "constructor", false],
    [ann, "service_complete", true],
    [ann, "refund", false],
  ] as const;
  for (const [who, state, works] of steps) expect([state, await move(who, state)]).toEqual([state, works]);
  expect([findOrder(oid)?.state, ben.me.cash, heldOf(ann.me)]).toEqual(["service_complete", 4000, 0]);
  expect(accounts.get(ann.me.uid)?.money).toBe(6000);
});
