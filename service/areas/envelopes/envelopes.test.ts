/*
 * Tests red envelopes through the same requests that the app makes: paying, looking, opening,
 * confirming and returning. The helpers create users and families and read the answers, while the
 * tests compare balances, cash and money in escrow to show that no cent is lost or made. Deadlines
 * are reached with `shiftClock`, some of them under fake timers, and the last test checks the
 * splitting of sums by itself.
 */
import { afterEach, expect, test, vi } from "vitest";
import "./envelopeSales";
import "./envelopesApi";
import "../pay/payApi";
import "../pay/statementApi";
import { createTestUser } from "../../server/testClient";
import { accountRelations } from "../../world/accountRelations";
import { now, shiftClock } from "../../world/clock";
import { seededRandom } from "../../world/seededRandom";
import { groups } from "../chat/groups";
import * as messages from "../chat/messages";
import { moneyInEscrowOf } from "../pay/escrow";
import { splitEnvelope } from "./splitEnvelope";

// Fake timers left on would stop the clock for the tests that follow.
afterEach(() => vi.useRealTimers());

type Somebody = ReturnType<typeof createTestUser>;

const form = (fields: Record<string, unknown>) => new URLSearchParams(fields as Record<string, string>);
/**
 * Gives the answer's message, which is empty when the payment went through and holds the reason
 * otherwise.
 */
const pay = async ({ ask }: Somebody, type: string, money: unknown, params: object) =>
  (await ask("pay/create", form({ platform: "available", type, money, params: JSON.stringify(params) }))).msg;
/**
 * All money these people have, wherever it is. Sending, opening and returning an envelope only
 * move it, so this sum has to stay the same.
 */
const wealth = (...people: Somebody[]) => people.reduce((sum, { me }) => sum + me.money + me.cash + moneyInEscrowOf(me), 0);

/**
 * Raised for each family, so that tests do not share members or chats.
 */
let families = 900_000;
/**
 * The first member owns the family and is the only one who gets money, 10,000 cents. So any cash
 * that others have later comes from an envelope.
 */
function family(count: number) {
  const people = [createTestUser({ money: 10_000 }), ...Array.from({ length: count - 1 }, () => createTestUser())] as [
    Somebody,
    ...Somebody[],
  ];
  const { id } = groups.put({ id: ++families, name: "晚风家族", owner: people[0].me.uid });
  groups.join(id, ...people.map(({ me }) => me.uid));
  return { id, people };
}

/** Finds the envelope that these users have just got. */
async function envelopeOf(people: Somebody[]) {
  // Tries the ids 1 to 9 and takes the last one that the first person can see. If 1 and 2 succeed,
  // the last index is 1 and the result is 2, and with no success it is 0. A test that creates more
  // envelopes than this range holds would need a larger one.
  const found = await Promise.all(
    Array.from({ length: 9 }, (_, at) => people[0]?.ask(`fleet/packageQuery/?packageId=${at + 1}`)),
  );
  return found.findLastIndex((answer) => answer?.success) + 1;
}
const look = async ({ ask }: Somebody, id: number) =>
  (await ask(`fleet/packageQuery/?packageId=${id}`)) as unknown as { success: boolean; display: string; message: string };
/**
 * An empty message means that the person has a share, either from now or from an earlier opening.
 */
const take = async ({ ask }: Somebody, id: number) => (await ask(`fleet/packageOpen?ptoken=${id}`)).msg;

test.each(["random", "normal"])(
  "five members open an envelope with four %s shares twice each: four get the whole sum",
  async (type) => {
    const { id: groupId, people } = family(5);
    expect(await pay(people[0], "group-package", 1001, { groupId, total: 4, type, desc: "接好" })).toBe("");
    const id = await envelopeOf(people);
    // The 1001 cents have left the sender's balance but wait in escrow, so the total has not
    // changed.
    expect(wealth(...people)).toBe(10_000);
    // All ten requests start together, so this also covers openings that overlap.
    const said = await Promise.all([...people, ...people].map((who) => take(who, id)));
    // Only the fifth member is refused, once per attempt. The second attempts of the four others
    // succeed without a message, and the sums below show that they pay nothing more.
    expect(said.filter(Boolean)).toEqual(["手慢了，红包派完了", "手慢了，红包派完了"]);
    const shares = people.map(({ me }) => me.cash).filter(Boolean);
    expect([shares.length, shares.reduce((a, b) => a + b), moneyInEscrowOf(people[0].me)]).toEqual([4, 1001, 0]);
    // 1001 divided by 4 is 250 with 1 cent over, which goes to one of the shares. `toSorted`
    // compares as text, which is correct here because all the numbers have three digits.
    if (type === "normal") expect(shares.toSorted()).toEqual([250, 250, 250, 251]);
    const shown = await Promise.all(people.map(async (who) => (await look(who, id)).display));
    expect(shown.toSorted()).toEqual(["no", "result", "result", "result", "result"]);
  },
);

test("unclaimed shares return after a day, former members read why they get none, and strangers see nothing", async () => {
  // This is 00:05 on December 31 in Beijing, so a time shown in UTC or with the wrong day would be
  // noticed below.
  vi.useFakeTimers({ now: new Date("2026-12-30T16:05:00Z") });
  const { id: groupId, people } = family(4);
  const [ann, ben, cat, dan] = people as [Somebody, Somebody, Somebody, Somebody];
  await pay(ann, "group-package", 300, { groupId, total: 3, type: "normal" });
  const id = await envelopeOf(people);
  groups.leave(groupId, dan.me.uid);
  const why = "你已不在这个家族，无法领取";
  // Someone who was a member when the envelope came still learns the reason, unlike the stranger
  // below, for whom it does not exist.
  expect([await look(dan, id), await take(dan, id)]).toMatchObject([{ display: "error", message: why }, why]);
  const orders = vi.spyOn(messages, "sendCommand");
  await take(ben, id);
  const message = `「${ben.me.name}」领取了你的红包`;
  expect(orders).toHaveBeenCalledWith(ann.me.uid, "group.package.notify", { groupId, message });
  const taken = async () => (await ann.ask(`fleet/packageResult?packageId=${id}`)).data;
  expect(await taken()).toMatchObject([{ dateline_message: "00:05" }]); // Beijing time, in any time zone of the service
  const eve = createTestUser();
  expect([(await look(eve, id)).success, await take(eve, id)]).toEqual([false, "红包不存在"]);
  const told = vi.spyOn(messages, "sendMessage").mockClear();
  // Moves the service's clock by exactly 24 hours. The fake timers then advance by 1 ms, so that
  // what has become due runs.
  shiftClock(86_400_000);
  await vi.advanceTimersByTimeAsync(1);
  // Of three shares of 100, one was taken and two return: 10,000 - 300 + 200 = 9900.
  expect([ann.me.money, ben.me.cash, moneyInEscrowOf(ann.me)]).toEqual([9900, 100, 0]);
  // The same opening now lies on an earlier day, so the date is shown with the time.
  expect(await taken()).toMatchObject([{ dateline_message: "12-31 00:05" }]);
  const line = { type: "info", content: `「${ann.me.name}」的红包还有2元没人领，已退还` };
  expect(told).toHaveBeenCalledWith(ann.me.uid, { group: groupId }, line);
  // After the deadline cat can no longer open it, but ben still sees the share he took.
  expect([await take(cat, id), (await look(cat, id)).display, (await look(ben, id)).display]).toEqual([
    "红包已超过24小时，无法领取",
    "no",
    "result",
  ]);
});

test("unclaimed shares return when the family ends, and its chat says so", async () => {
  const { id: groupId, people } = family(3);
  const [ann, ben, cat] = people as [Somebody, Somebody, Somebody];
  // A fixed name, so that the expected message below can be written out in full.
  Object.assign(ann.me, { name: "阿柚" });
  await pay(ann, "group-package", 300, { groupId, total: 3, type: "normal" });
  const id = await envelopeOf(people);
  await take(ben, id);
  const told = vi.spyOn(messages, "sendMessage").mockClear();
  groups.end(groupId);
  // The return does not wait for the 24 hours: ending the family gives the two open shares back at
  // once.
  expect([ann.me.money, moneyInEscrowOf(ann.me)]).toEqual([9900, 0]);
  const line = { type: "info", content: "「阿柚」的红包还有2元没人领，已退还" };
  expect(told).toHaveBeenCalledWith(ann.me.uid, { group: groupId }, line);
  // The three views differ: the sender and the member without a share both read why the money went
  // back, while the one who opened it in time keeps his result.
  const seen = [await look(ann, id), await look(ben, id), await look(cat, id)];
  expect(seen).toMatchObject([
    { display: "no", message: "家族已解散，没人领的钱已退还" },
    { display: "result" },
    { display: "error", message: "家族已解散，没人领的钱已退还" },
  ]);
});

test("an envelope that its sender never confirms returns after a day", async () => {
  vi.useFakeTimers();
  const [ann, ben] = [createTestUser({ money: 10_000 }), createTestUser({ strangers: true })];
  await pay(ann, "chat-package", 600, { to: ben.me.uid, confirm: 1 });
  // Falls back to id 0 if the list is empty, so that the expectations below fail instead of this
  // line.
  const [{ id } = { id: 0 }] = (await ann.ask("account/money/?type=package")).data as { id: number }[];
  const info = async () => (await ben.ask(`money/info/?id=${id}`)).data;
  // `until` is in whole seconds while the clock counts milliseconds. Fake timers hold the time
  // still between the payment and this line, so both give the same second.
  const until = Math.floor((now() + 86_400_000) / 1000);
  expect(await info()).toMatchObject({ status: "sent", until });
  const told = vi.spyOn(messages, "sendCommand").mockClear();
  shiftClock(86_400_000);
  await vi.advanceTimersByTimeAsync(1);
  expect(told.mock.calls.map(([to]) => to)).toEqual([ann.me.uid, ben.me.uid]); // both phones may show the envelope
  // The whole 600 cents are back with the sender, and `until` is 0 because there is nothing left
  // to wait for.
  expect([await info(), ann.me.money, ben.me.cash]).toMatchObject([{ status: "cancel", until: 0 }, 10_000, 0]);
});

test("only the sender can confirm an envelope, and only the receiver can return it", async () => {
  const [ann, ben, eve] = [createTestUser({ money: 10_000 }), createTestUser({ strangers: true }), createTestUser()];
  accountRelations.follow(ben.me.uid, ann.me.uid);
  const send = async () => {
    expect(await pay(ann, "chat-package", 600, { to: ben.me.uid, confirm: 1 })).toBe("");
    const [packet] = (await ann.ask("account/money/?type=package")).data as { id: number }[];
    return packet?.id ?? 0;
  };
  // Gives undefined to anyone who may not see the envelope, which is how the outsider's view is
  // checked.
  const stateFor = async ({ ask }: Somebody, id: number) =>
    ((await ask(`money/info/?id=${id}`)).data as { status: string } | undefined)?.status;
  const settle = async ({ ask }: Somebody, act: string, id: number) => (await ask(`money/${act}/`, form({ id }))).success;

  const first = await send();
  // Until it is settled, the 600 cents belong to neither side: they have left the sender and wait
  // in escrow.
  expect([ann.me.money, ben.me.cash, moneyInEscrowOf(ann.me), await stateFor(eve, first)]).toEqual([9400, 0, 600, undefined]);
  // Each side tries the other's action, and an outsider tries to confirm. None of this may change
  // the envelope, which the next step still finds open.
  const wrong = [settle(ann, "cancel", first), settle(ben, "confirm", first), settle(eve, "confirm", first)];
  expect(await Promise.all(wrong)).toEqual([false, false, false]);
  // The return settles the envelope for good, so a confirmation that comes afterwards fails and
  // cannot pay the money out a second time.
  expect([await settle(ben, "cancel", first), await settle(ann, "confirm", first)]).toEqual([true, false]);
  expect([ann.me.money, ben.me.cash, await stateFor(ann, first)]).toEqual([10_000, 0, "cancel"]);

  const second = await send();
  expect([await settle(ann, "confirm", second), await stateFor(ben, second), ben.me.cash]).toEqual([true, "complete", 600]);
  await pay(ann, "chat-package", 100, { to: ben.me.uid, confirm: 0 });
  // The second envelope moved 600 and the unconfirmed kind another 100 at once, so the balances
  // are 10,000 - 700 and 700, with nothing left in escrow.
  expect([ann.me.money, ben.me.cash, moneyInEscrowOf(ann.me)]).toEqual([9300, 700, 0]);
});

test("invalid sums, counts and receivers of envelopes are refused", async () => {
  const { id: groupId, people } = family(2);
  const [ann, ben] = people as [Somebody, Somebody];
  // Has enough money, so that her refusal can only come from not being in the family.
  const eve = createTestUser({ money: 10_000 });
  // Each entry breaks one rule. "1e999" becomes infinity, 20,000 is more than the balance, and the
  // last receiver is an object that cannot be converted to a number, which makes `Number` throw.
  const wishes = [
    [ann, "group-package", 100, { groupId, total: 3 }],
    [ann, "group-package", 100, { groupId, total: 0 }],
    [ann, "group-package", 100, { groupId, total: 1.5 }],
    [ann, "group-package", 1, { groupId, total: 2 }],
    [ann, "group-package", -100, { groupId, total: 1 }],
    [ann, "group-package", "1e999", { groupId, total: 1 }],
    [eve, "group-package", 100, { groupId, total: 1 }],
    [ann, "chat-package", 150, { to: ben.me.uid }],
    [ann, "chat-package", -100, { to: ben.me.uid }],
    [ann, "chat-package", 20_000, { to: ben.me.uid }],
    [ann, "chat-package", 100, { to: ann.me.uid }],
    [ann, "chat-package", 100, { to: "nobody" }],
    [ann, "chat-package", 100, { to: { valueOf: 1, toString: 1 } }],
  ] as const;
  for (const [who, type, money, params] of wishes) expect(await pay(who, type, money, params)).not.toBe("");
  // A refused purchase must leave every balance as it was, not just return a message.
  expect([ann.me.money, eve.me.money, ben.me.cash, moneyInEscrowOf(ann.me)]).toEqual([10_000, 10_000, 0, 0]);
});

test("a buyer who sends more than 20 envelopes in 10 seconds is refused, and pays nothing for the others", async () => {
  const { id: groupId, people } = family(2);
  const [ann, ben] = people as [Somebody, Somebody];
  // Alternates between both kinds, an even number for the family and an odd one for a person, so
  // the limit is shown to count them together.
  const send = (to: number) =>
    to % 2 ? pay(ann, "chat-package", 100, { to: ben.me.uid }) : pay(ann, "group-package", 1, { groupId, total: 1 });
  const texts: string[] = [];
  for (let at = 0; at < 22; at++) texts.push((await send(at)) ?? "");
  const tooFast = "操作太快了，休息一下吧";
  // The 20 accepted ones are ten pairs of 1 and 100 cents, so 1010 cents are paid and the last two
  // attempts cost nothing.
  expect([texts.filter((text) => !text).length, texts.at(-1), ann.me.money]).toEqual([20, tooFast, 10_000 - 10 * 101]);
  shiftClock(10_000);
  expect(await send(0)).toBe("");
});

test("shares add up to the whole sum, and none is empty", () => {
  const luck = seededRandom("shares");
  for (let round = 0; round < 500; round++) {
    const count = luck.int(1, 60);
    // One cent per share plus a random extra: 5 shares with 2 * 700 make 1405 cents. When a factor
    // is 0 the sum equals the count, the tightest case, in which each share must be exactly 1
    // cent.
    const cents = count + luck.int(0, 3) * luck.int(0, 5000);
    const shares = splitEnvelope(cents, count, luck);
    expect([shares.length, shares.reduce((a, b) => a + b), Math.min(...shares) > 0]).toEqual([count, cents, true]);
  }
});
