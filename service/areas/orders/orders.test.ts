import { afterEach, expect, test, vi } from "vitest";
import "./chatOrderApi";
import "./orderFormApi";
import "./orderListsApi";
import "./orderSales";
import "./ordersApi";
import "./ordersLife";
import "../companions/craftsApi";
import "../friends/friendsApi";
import { houseAccounts } from "../../../wire/houseAccounts";
import { orderTransitions } from "../../../wire/orderSteps";
import type { OrderState } from "../../../wire/orders";
import type { Serial } from "../../../wire/requestSchema";
import { createTestUser } from "../../server/testClient";
import { type Account, accounts } from "../../world/accounts";
import { runBotsFor } from "../../world/botSchedule";
import { now, shiftClock } from "../../world/clock";
import "../../world/simulatedPeople";
import { accountRelations } from "../../world/accountRelations";
import { presence } from "../../world/presence";
import { numberToSerial, serialToNumber } from "../../world/serials";
import * as messages from "../chat/messages";
import { offeredSkillsOf, saveCompanionSkill, serviceOptionsFor } from "../companions/companionSkills";
import { orderTallyFor } from "../companions/ratings";
import { moneyInEscrowOf } from "../pay/escrow";
import { payFromPurse } from "../pay/purse";
import { quotePurchase } from "../pay/sales";
import { createOrder } from "./createOrder";
import { findOrder, type Order, ordersOf, saveOrder } from "./orders";
import { remindOfDeadline } from "./tellInChat";
import { transitionOrder } from "./transitionOrder";

afterEach(() => vi.useRealTimers());

const skill = 2;
const [way] = serviceOptionsFor(skill, 2000);

function couple() {
  const [ann, ben] = [createTestUser({ money: 10_000 }), createTestUser({ role: 3 })];
  saveCompanionSkill(ben.me, {
    cid: skill,
    level: "",
    photos: [],
    voice: "",
    description: "",
    tags: [],
    ways: serviceOptionsFor(skill, 2000),
  });
  const send = (begin = 0) => createOrder(ann.me, { companion: ben.me.uid, way: way?.cid ?? 0, num: 2, begin });
  const pay = (id: number) => payFromPurse(ann.me, quotePurchase("order", ann.me, { id }));
  /** Creates a paid order and brings it to a state. */
  const bring = (state: OrderState, begin = 0): number => {
    if (state === "sent") {
      const { id } = send(begin);
      pay(id);
      return id;
    }
    const { by, from } = orderTransitions[state];
    const [before = "sent"] = from;
    return transitionOrder(by, { id: bring(before, begin) }, state).id;
  };
  return { ann, ben, send, pay, bring };
}

const sum = (...people: Account[]) => people.reduce((sum, who) => sum + who.money + who.cash + moneyInEscrowOf(who), 0);

const late = 3 * 86_400_000;
/** The state, whether the buyer has opened the app since, who does not act, the final state, and who gets the money. */
const silences = [
  ["sent", false, "companion", "timeout", "buyer"],
  ["accept", false, "companion", "timeout", "buyer"],
  ["service_reject", false, "companion", "timeout", "buyer"],
  ["service_god", false, "buyer", "timeout", "buyer"],
  ["service_god", true, "buyer", "service_complete", "companion"],
  ["service_time", false, "buyer", "timeout", "buyer"],
  ["service_time", true, "buyer", "service_complete", "companion"],
  ["service_accept", false, "buyer", "service_complete", "companion"], // paid, as the buyer had agreed to the start
  ["refund", false, "companion", "refund_accept", "buyer"],
  ["refund_reject", true, "buyer", "service_complete", "companion"],
  ["refund_reject", false, "buyer", "refund_accept", "buyer"], // the service took over, and did not decide either
  ["appeal", false, "house", "refund_accept", "buyer"],
] as const;

test.each(silences)(
  "in %s, buyer online: %s, no answer by the %s: the order ends in %s and the %s gets the money",
  async (state, looks, _, end, whose) => {
    vi.useFakeTimers();
    const { ann, ben, bring } = couple();
    const id = bring(state);
    expect([moneyInEscrowOf(ann.me), sum(ann.me, ben.me)]).toEqual([4000, 10_000]);
    if (looks) presence.look(ann.me.uid);
    for (let count = 0; count < 3; count++) {
      shiftClock(late);
      await vi.advanceTimersByTimeAsync(1);
    }
    expect([findOrder(id)?.state, moneyInEscrowOf(ann.me)]).toEqual([end, 0]);
    expect([ann.me.money, ben.me.cash]).toEqual(whose === "buyer" ? [10_000, 0] : [6000, 4000]);
  },
);

test("a buyer who returns just before the deadline can still ask for a refund", async () => {
  vi.useFakeTimers();
  const { ann, bring } = couple();
  const id = bring("service_time");
  const pass = async (ms: number) => {
    shiftClock(ms);
    await vi.advanceTimersByTimeAsync(1);
    return findOrder(id)?.state;
  };
  await pass(86_400_000 - 60_000);
  presence.look(ann.me.uid);
  expect([await pass(3_600_000), await pass(3_600_000)]).toEqual(["service_time", "service_complete"]);
});

test("a buyer who pays after the companion asked to begin counts as online", async () => {
  vi.useFakeTimers();
  const { ann, ben, pay } = couple();
  const wish = { uid: ben.me.uid, category: way?.cid, num: 1, giftId: 9 };
  const { id } = (await asking(ann)("order/create?version=1", wish)) as { id: Serial };
  const oid = serialToNumber(id);
  for (const state of ["accept", "service_god"] as const) transitionOrder("companion", { id: oid }, state);
  pay(oid);
  for (let count = 0; count < 2; count++) {
    shiftClock(86_400_000);
    await vi.advanceTimersByTimeAsync(1);
  }
  expect([findOrder(oid)?.state, ben.me.cash]).toEqual(["service_complete", 3300]);
});

test.each(["accept", "service_god", "service_accept", "refund_reject"] as const)(
  "an order in %s neither ends nor begins by itself before its start",
  async (state) => {
    vi.useFakeTimers();
    const { bring } = couple();
    const id = bring(state, now() / 1000 + 3 * 86_400);
    shiftClock(2 * 86_400_000);
    await vi.advanceTimersByTimeAsync(1);
    expect(findOrder(id)?.state).toBe(state);
  },
);

test("a deadline that was stored before the booked start moves to a day after it", async () => {
  vi.useFakeTimers();
  const { bring } = couple();
  const order = findOrder(bring("service_accept")) as Order;
  saveOrder({ ...order, begin: now() / 1000 + 2 * 86_400 });
  const states = [];
  for (const days of [1, 1.9, 0.1]) {
    shiftClock(days * 86_400_000);
    await vi.advanceTimersByTimeAsync(1);
    states.push(findOrder(order.id)?.state);
  }
  expect(states).toEqual(["service_accept", "service_accept", "service_complete"]);
});

test("only buyer and companion read and change an order, each by his own steps, and it is paid once", async () => {
  const { ann, ben, send, pay } = couple();
  const eve = createTestUser();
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
    [ben, "accept", true], // a double tap
    [ann, "refund", false],
    [ben, "service_god", true],
    [ann, "service_accept", true],
    [ann, "service_reject", true], // accepted without effect: the buyer has already agreed to the start
    [ben, "service_complete", false],
    [ben, "constructor", false],
    [ann, "service_complete", true],
    [ann, "refund", false],
  ] as const;
  for (const [who, state, works] of steps) expect([state, await move(who, state)]).toEqual([state, works]);
  expect([findOrder(oid)?.state, ben.me.cash, moneyInEscrowOf(ann.me)]).toEqual(["service_complete", 4000, 0]);
  expect(accounts.get(ann.me.uid)?.money).toBe(6000);
});

/** Forms also send their empty fields. */
const empty = {
  unit: "局",
  time: 0,
  desc: "",
  subsidy: 0,
  order_account: 1,
  tags: "",
  anonymous: 0,
  addressId: "",
  addrName: "",
  address: "",
  addrLocation: "",
};
/** Sends a form and returns its data, or the error message. */
const asking =
  ({ ask }: ReturnType<typeof createTestUser>) =>
  async (path: string, form: Record<string, unknown>) => {
    const { success, msg, data } = await ask(path, new URLSearchParams({ ...empty, ...form } as never));
    return success ? (data as Record<string, string>) : msg;
  };

/** The order shown above the chat with the other user. */
async function inChat({ ask }: ReturnType<typeof createTestUser>, { me }: ReturnType<typeof createTestUser>) {
  const form = new URLSearchParams({ type: "private", targetId: `${me.uid}`, gid: "0" });
  const { data } = (await ask("order/getChatOrders", form)).data as { data: { id?: Serial } };
  return data.id === undefined ? undefined : serialToNumber(data.id);
}

test("the service computes an order's price, and a form sent twice creates one order", async () => {
  const { ann, ben, pay } = couple();
  const ask = asking(ann);
  const wish = { uid: ben.me.uid, category: way?.cid, num: 2, giftId: 9, money: 1, once: "a" };
  const sent = await ask("order/create?version=1", wish);
  expect(sent).toEqual({ id: expect.any(String), money: "6600", ispay: "0" });
  expect(await ask("order/create?version=1", wish)).toEqual(sent);
  const { id } = sent as { id: Serial };

  const faults: [object, string][] = [
    [{ giftId: 18 }, "请选择礼物"], // too cheap
    [{ giftId: 7 }, "请选择礼物"], // not in whole coins
    [{ num: -1 }, "单数有误"],
    [{ num: 1.5 }, "单数有误"],
    [{ time: 1e12 }, "请选择近几天的时间"], // the money would be held too long
    [{ category: 999 }, "对方暂不提供这项服务"],
    [{ uid: ann.me.uid }, "无法邀约对方"],
  ];
  for (const [fault, text] of faults) expect(await ask("order/create?version=1", { ...wish, once: "", ...fault })).toBe(text);

  expect(await ask("order/create?version=1", { ...wish, once: "b", num: 1, orderId: id })).toEqual({
    id,
    money: "3300",
    ispay: "0",
  });
  pay(serialToNumber(id));
  expect(await ask("order/create?version=1", { ...wish, once: "c", orderId: id })).toEqual({ id, money: "3300", ispay: "1" });
  expect([ordersOf(ann.me, "buyer").length, moneyInEscrowOf(ann.me), ann.me.money]).toEqual([1, 3300, 6700]);
});

test("an order that the companion has accepted before the payment is replaced, not changed", async () => {
  const { ann, ben, pay } = couple();
  const ask = asking(ann);
  const wish = { uid: ben.me.uid, category: way?.cid, num: 1, giftId: 9, time: Math.floor(now() / 1000) + 900 };
  const { id } = (await ask("order/create?version=1", wish)) as { id: Serial };
  transitionOrder("companion", { id: serialToNumber(id) }, "accept");
  expect(await ask("order/create?version=1", { ...wish, orderId: id })).toMatchObject({ id });
  const other = (await ask("order/create?version=1", { ...wish, num: 2, orderId: id })) as { id: Serial };
  expect(other.id).not.toBe(id);
  expect(findOrder(serialToNumber(id))?.state).toBe("cancel");
  expect(() => pay(serialToNumber(id))).toThrow("订单已失效"); // money of a late payment stays in the balance
});

test("a buyer who sends a companion too many unpaid or cancelled orders is refused", async () => {
  const { ann, ben, pay } = couple();
  const [ask, notices] = [asking(ann), vi.spyOn(messages, "sendMessage")];
  const wish = { uid: ben.me.uid, category: way?.cid, num: 1, giftId: 9 };
  const send = async (more = {}) => (await ask("order/create?version=1", { ...wish, ...more })) as { id: Serial };
  const { id } = await send();
  for (const num of [3, 2, 1]) expect((await send({ num, orderId: id })).id).toBe(id);
  expect(await ask("order/send?version=1", { ...wish, orderId: id })).not.toMatchObject({ id });
  expect(notices.mock.calls.map(([from]) => from)).toEqual([ann.me.uid, 100000014]); // each only once: chat message and notice
  pay(serialToNumber(id));
  for (let count = 0; count < 5; count++) transitionOrder("buyer", { id: serialToNumber((await send()).id) }, "cancel");
  expect(await send()).toMatch(/太多邀约/);
  shiftClock(3_600_000);
  expect(await send()).toMatchObject({ ispay: "0" });
});

test("a present goes to the companion complete when it is paid, and is hidden from him before", async () => {
  const { ann, ben } = couple();
  const wish = { uid: ben.me.uid, category: way?.cid, num: 1, giftId: 9 };
  const later = now() / 1000 + 3600; // the form hides the start of a present, but still sends it
  const { id } = (await asking(ann)("order/send?version=1", { ...wish, time: `${later}` })) as { id: Serial };
  expect(await inChat(ann, ben)).toBeUndefined(); // an unpaid present is not shown
  expect((await ann.ask("order/orders")).data).toEqual([]);
  expect(findOrder(serialToNumber(id))?.begin).toBeLessThan(later - 3000);
  expect(await asking(ben)("order/info", { oid: id })).toBe("订单不存在");
  expect(() => quotePurchase("order", ann.me, { id })).toThrow("订单不存在");
  payFromPurse(ann.me, quotePurchase("order-send", ann.me, { id }));
  expect([ann.me.money, ben.me.cash, moneyInEscrowOf(ann.me)]).toEqual([6700, 3300, 0]);
  expect(await asking(ann)("order/info", { oid: id })).toMatchObject({ iscomplete: "1", stype: "已完成" }); // nothing to rate
  expect(await asking(ann)("order/vote2", { oid: id, star1: 5, star2: 5, star3: 5 })).toBe("该邀约已评价");
});

test("a chat shows both sides their most important order: held money, then a missing rating, then an unpaid one", async () => {
  const { ann, ben, send, bring } = couple();
  const [served, running] = [bring("service_complete"), bring("service_accept")];
  const { id: unpaid } = send();
  const seen = async () => [await inChat(ann, ben), await inChat(ben, ann)];
  expect(await seen()).toEqual([running, running]);
  ann.me.money += 4000;
  const next = bring("sent");
  expect(await seen()).toEqual([running, next]); // the buyer can end one, the companion can accept the other
  for (const state of ["accept", "service_god"] as const) transitionOrder("companion", { id: next }, state);
  expect(await seen()).toEqual([running, next]); // the request to begin is shown in a card of the chat instead
  transitionOrder("buyer", { id: next }, "cancel");
  transitionOrder("buyer", { id: running }, "refund");
  transitionOrder("companion", { id: running }, "refund_accept");
  expect(await seen()).toEqual([served, served]);
  for (const who of [ann, ben]) await asking(who)("order/vote2", { oid: served, star1: 5, star2: 4, star3: 5 });
  expect(await seen()).toEqual([unpaid, undefined]); // the companion cannot see it yet
});

test("a chat shows an accepted order after other paid ones until an hour before its start, and phones are told then", async () => {
  vi.useFakeTimers();
  const { ann, ben, bring } = couple();
  const [today, tomorrow] = [bring("service_god"), bring("accept", now() / 1000 + 86_400)];
  const seenAfter = async (hours: number) => {
    shiftClock(hours * 3_600_000);
    await vi.advanceTimersByTimeAsync(1);
    return [await inChat(ann, ben), await inChat(ben, ann)];
  };
  expect([await seenAfter(0), await seenAfter(22.9)]).toEqual([Array(2).fill(today), Array(2).fill(today)]);
  const told = vi.spyOn(messages, "sendCommand").mockClear();
  expect(await seenAfter(0.1)).toEqual([today, tomorrow]); // the companion can begin
  expect(told).toHaveBeenCalledWith(ben.me.uid, "order.state", {});
});

test("the companion reads that an order is unpaid after some time, and when it is paid", async () => {
  const { ann, ben, pay } = couple();
  Object.assign(ann.me, { name: "阿柚" });
  const told = vi.spyOn(messages, "sendMessage").mockClear();
  const wish = { uid: ben.me.uid, category: way?.cid, num: 1, giftId: 9 };
  const order = async () => serialToNumber(((await asking(ann)("order/create?version=1", wish)) as { id: Serial }).id);
  const lines = () =>
    told.mock.calls.flatMap(([from, , content]) => (from === ann.me.uid && typeof content === "object" ? content.content : []));
  pay(await order());
  const late = await order();
  shiftClock(30_000);
  await vi.waitFor(() => expect(lines()).toHaveLength(4));
  pay(late);
  const [sent, paid] = ["「阿柚」发起了邀约，点击查看", "「阿柚」已支付33元"];
  expect(lines()).toEqual([sent, paid, sent, "「阿柚」还没有支付，点击查看", paid]);
});

test("the price in a skill list is that of the cheapest service", async () => {
  const { ann, ben } = couple();
  const [listed] = (await ann.ask(`profile/skillList?uid=${ben.me.uid}`)).data as { _price: { price: number }[] }[];
  const wish = { uid: ben.me.uid, category: way?.cid, num: 1, giftId: 9 };
  expect(await asking(ann)("order/create?version=1", wish)).toMatchObject({ money: `${listed?._price[0]?.price}` });
});

test("an unpaid present can be paid as an order, and counts for the limit of orders", async () => {
  const { ann, ben, pay } = couple();
  const wish = { uid: ben.me.uid, category: way?.cid, num: 1, giftId: 9 };
  const give = async () => (await asking(ann)("order/send?version=1", { ...wish, once: "" })) as { id: Serial };
  const { id } = await give();
  expect(await asking(ann)("order/create?version=1", { ...wish, orderId: id })).toMatchObject({ id });
  pay(serialToNumber(id));
  expect([ordersOf(ann.me, "buyer").length, moneyInEscrowOf(ann.me)]).toEqual([1, 3300]);
  const turn = async () => asking(ann)("order/create?version=1", { ...wish, orderId: (await give()).id });
  for (let count = 0; count < 5; count++) await turn();
  expect(await turn()).toMatch(/太多邀约/);
});

test("both sides read in their chat what happens to an order, and know each other once it is paid", async () => {
  const { ann, ben, send, pay, bring } = couple();
  Object.assign(ann.me, { name: "阿柚" });
  Object.assign(ben.me, { name: "小北" });
  const familiar = async ({ ask }: typeof ann) => (await ask("friend/familiar")).data;
  const { id } = send();
  expect(await familiar(ben)).toEqual([]);
  pay(id);
  expect([await familiar(ann), await familiar(ben)]).toEqual([[ben.me.uid], [ann.me.uid]]);

  const told = vi.spyOn(messages, "sendMessage").mockClear();
  transitionOrder("companion", { id }, "reject", "嗓子哑了");
  const served = bring("service_accept");
  transitionOrder("buyer", { id: served }, "refund", "迟到早退:等了」\n40元已退款");
  transitionOrder("companion", { id: served }, "refund_reject");
  transitionOrder("buyer", { id: served }, "service_complete");
  const said = { oid: served, star1: 5, star2: 4, star3: 5, desc: "好", tags: "" };
  await asking(ann)("order/vote2", said);
  await asking(ben)("order/vote2", { ...said, anonymous: 1 });
  const all = told.mock.calls.flatMap(([from, to, content]) =>
    typeof content === "object" && content.type === "info"
      ? `${from === ann.me.uid && to === ben.me.uid ? ">" : "<"} ${content.content}`
      : [],
  );
  const isWarning = (line: string) => /\d月\d+日\d\d:\d\d前/.test(line);
  const lines = all.filter((line) => !isWarning(line));
  expect(lines).toEqual([
    "< 「小北」拒绝了邀约：「嗓子哑了」，40元已退回",
    "> 「阿柚」发起了邀约，点击查看",
    "< 「小北」接受了邀约",
    "> 「阿柚」同意开始，邀约进行中",
    "> 「阿柚」申请退款40元：「迟到早退，等了』 40元已退款」",
    "< 「小北」拒绝了退款",
    "> 邀约已完成，40元已支付给「小北」",
    "> 「阿柚」评价了邀约：5星",
  ]);
  expect(all.filter(isWarning).map((line) => line.replace(/ .*前/, " "))).toEqual([
    "< 「阿柚」没有答复的话，邀约自动开始",
    "> 「阿柚」没有申请退款的话，40元自动付给「小北」",
    "> 「小北」没有处理的话，40元自动退回",
    "< 「阿柚」可以申诉，没有上线的话由平台处理",
  ]);
});

test("a buyer who has blocked the companion gets the refund deadline in a notice", () => {
  const { ann, ben, bring } = couple();
  const id = bring("service_god");
  accountRelations.block(ann.me.uid, ben.me.uid);
  const told = vi.spyOn(messages, "sendMessage").mockClear();
  transitionOrder("buyer", { id }, "service_accept");
  expect(told.mock.calls).toEqual([
    [
      houseAccounts.orderNotices,
      ann.me.uid,
      expect.objectContaining({ content: expect.stringMatching(/已开始服务，.*前.*没有申请退款的话，40元自动付给/) }),
    ],
    [houseAccounts.orderNotices, ben.me.uid, expect.anything()],
  ]);
});

test("a reminder fits into the three lines of a notification, with the longest names", () => {
  const { ann, ben, bring } = couple();
  for (const { me } of [ann, ben]) Object.assign(me, { name: "今晚月色真美".repeat(3), money: 100_000 });
  const told = vi.spyOn(messages, "sendMessage").mockClear();
  const orders = new Set(silences.map(([state]) => findOrder(bring(state))));
  told.mockClear();
  for (const order of orders) if (order) remindOfDeadline(order);
  const lines = told.mock.calls.map(([, , content]) => (typeof content === "object" ? `${content.content}` : ""));
  expect(lines).toHaveLength(orders.size);
  for (const line of lines) expect(line.replace(/[\d:]{2}/g, "一").length, line).toBeLessThanOrEqual(43);
});

test("no reminder is sent after a deadline that passed while the service was down", async () => {
  vi.useFakeTimers();
  const { bring } = couple();
  bring("refund");
  const told = vi.spyOn(messages, "sendMessage").mockClear();
  shiftClock(late);
  await vi.advanceTimersByTimeAsync(1);
  expect(JSON.stringify(told.mock.calls)).toContain("已退回给");
  expect(JSON.stringify(told.mock.calls)).not.toContain("提醒");
});

test.each([
  ["service_complete", "平台没有同意退款，40元已付给「小北」"],
  ["refund_accept", "平台同意退款，40元已退回给「阿柚」"],
] as const)("both sides read how a dispute ended (%s), and neither is asked for a rating", async (end, verdict) => {
  const { ann, ben, bring } = couple();
  Object.assign(ann.me, { name: "阿柚" });
  Object.assign(ben.me, { name: "小北" });
  const id = bring("appeal");
  const told = vi.spyOn(messages, "sendMessage").mockClear();
  transitionOrder("house", { id }, end);
  const [inChat, ...notices] = told.mock.calls.map(([, to, content]) => [to, typeof content === "object" && content.content]);
  expect(inChat?.[1]).toBe(verdict);
  expect(notices).toEqual([ann, ben].map(({ me }) => [me.uid, verdict]));
  for (const who of [ann, ben]) {
    expect(await asking(who)("order/info", { oid: id })).toMatchObject({ outcome: verdict, iscomplete: "1" });
    expect((await who.ask("account/orderredpoint")).data).toEqual({ god: "", user: "" });
  }
});

test("gifts added to an order are held and refunded with it", async () => {
  const { ann, ben, pay } = couple();
  const wish = { uid: ben.me.uid, category: way?.cid, num: 1, giftId: 9 };
  const { id } = (await asking(ann)("order/create?version=1", wish)) as { id: Serial };
  const more = (gid: number, num: number) => payFromPurse(ann.me, quotePurchase("order-more", ann.me, { id, gid, num }));
  expect(() => more(1, 1)).toThrow("至少33元"); // or else a single rose would pay for the whole order
  pay(serialToNumber(id));
  more(1, 9);
  more(9, 1);
  expect(findOrder(serialToNumber(id))?.gifts.map(({ gid, num }) => [gid, num])).toEqual([
    [9, 2],
    [1, 9],
  ]);
  expect(moneyInEscrowOf(ann.me)).toBe(7500);
  transitionOrder("buyer", { id: serialToNumber(id) }, "cancel");
  expect([ann.me.money, moneyInEscrowOf(ann.me)]).toEqual([10_000, 0]);
  expect(() => more(1, 1)).toThrow("订单已结束");
  expect(() => quotePurchase("order-more", ben.me, { id, gid: 1, num: 1 })).toThrow("订单不存在");
});

test("each side rates a served order once, and only valid tags and text are stored", async () => {
  const { ann, ben, bring } = couple();
  const oid = bring("service_complete");
  const said = {
    oid,
    star1: 5,
    star2: 4,
    star3: 5,
    desc: "好".repeat(60),
    tags: "有耐心,<b>,准时,会聊天,声音好听",
    anonymous: 1,
  };
  const points = async (who: typeof ann) => (await who.ask("account/orderredpoint")).data as { god: Serial; user: Serial };
  expect([await points(ann), await points(ben)]).toEqual([
    { god: "", user: numberToSerial(oid) },
    { god: numberToSerial(oid), user: "" },
  ]);
  expect(await asking(ann)("order/vote2", { ...said, star3: 6 })).toBe("请对该次邀约评分");
  for (const once of ["a", "a"]) expect(await asking(ann)("order/vote2", { ...said, once })).toBe(null); // repeated request
  expect(await asking(ann)("order/vote2", said)).toBe("该邀约已评价");
  expect(await asking(createTestUser())("order/vote2", said)).toBe("订单不存在");
  const kept = { stars: [5, 4, 5], text: "好".repeat(50), tags: ["声音好听", "有耐心", "准时"] };
  expect(findOrder(oid)?.votes.buyer).toMatchObject(kept);
  const seen = async ({ ask }: typeof ann) =>
    ((await ask("order/info", new URLSearchParams({ oid: `${oid}` }))).data as { votes: object[] }).votes;
  expect([await seen(ann), await seen(ben)]).toEqual([[expect.objectContaining({ desc: kept.text })], []]);
  expect((await ben.ask("order/record")).data).toMatchObject([{ star: 0 }]); // the stars would reveal who the anonymous buyer is
  expect((await ann.ask("order/orders")).data).toMatchObject([{ star: 5 }]);
  expect(orderTallyFor(ben.me)).toMatchObject({ done: 1, ratings: 1, stars: [5, 4, 5] });
  expect(await asking(ben)("order/vote2", said)).toBe(null);
  // the companion knows only of his own rating, as the buyer's is anonymous
  expect(await asking(ben)("order/info", { oid })).toMatchObject({ isvote: "3", stype: "已完成" });
  expect([await points(ann), await points(ben)]).toEqual([
    { god: "", user: "" },
    { god: "", user: "" },
  ]);
});

test("lists contain all orders, and a companion's leaves out orders that he may not see yet", async () => {
  const { ann, ben, send, bring } = couple();
  ann.me.money = 1e6;
  for (let count = 0; count < 30; count++) bring("accept");
  for (let count = 0; count < 15; count++) send();
  const read = async ({ ask }: typeof ann, path: string) => ((await ask(path)).data as object[]).length;
  expect([await read(ann, "order/orders"), await read(ben, "order/record"), await read(ben, "order/orders")]).toEqual([
    45, 30, 0,
  ]);
});

test("a new companion gets orders within minutes, and the third buyer asks for a refund", async () => {
  const { ben } = couple();
  const ends = [];
  for (let count = 1; count <= 3; count++) {
    presence.see(ben.me.uid);
    await runBotsFor(60_000);
    const [order] = ordersOf(ben.me, "companion");
    const id = order?.id ?? 0;
    expect(ordersOf(ben.me, "companion")).toHaveLength(count);
    transitionOrder("companion", { id }, "accept");
    transitionOrder("companion", { id }, "service_god");
    ben.me.resting = true; // no other order comes in between
    await runBotsFor(180_000);
    ben.me.resting = false;
    ends.push(findOrder(id)?.state);
  }
  expect(ends).toEqual(["service_complete", "service_complete", "refund"]);
});

test("simulated companions accept and begin paid orders, and leave unpaid ones open", async () => {
  const ann = createTestUser({ money: 1e6 });
  const companion = [...accounts.all.values()].find((who) => who.simulated && offeredSkillsOf(who).length);
  if (!companion) throw new Error("Nobody offers anything");
  const wish = { companion: companion.uid, way: offeredSkillsOf(companion)[0]?.ways[0]?.cid ?? 0 };
  const [open, ...paid] = Array.from({ length: 12 }, () => createOrder(ann.me, wish).id);
  const later = Array.from({ length: 5 }, () => createOrder(ann.me, { ...wish, begin: now() / 1000 + 86_400 }).id);
  for (const id of [...paid, ...later]) payFromPurse(ann.me, quotePurchase("order", ann.me, { id }));
  accounts.login(companion, "a phone of his own");
  const told = vi.spyOn(messages, "sendCommand").mockClear();
  await runBotsFor(90_000);
  expect(told.mock.calls.map(([to, name]) => `${name} ${to}`)).toContain(`order.state ${companion.uid}`);
  expect(findOrder(open ?? 0)?.state).toBe("sent");
  const states = paid.map((id) => findOrder(id)?.state);
  expect(states).toContain("service_god");
  expect(states.filter((state) => state !== "service_god" && state !== "reject")).toEqual([]);
  expect(later.map((id) => findOrder(id)?.state)).toContain("accept"); // companions do not ask a day before the start
  expect(later.map((id) => findOrder(id)?.state)).not.toContain("service_god");
});
