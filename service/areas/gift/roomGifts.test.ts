/*
 * Tests gifts in rooms from the quote to what the receiver earns, together with boxes, badges,
 * hidden visitors and family shares. Most tests share one room with its host and two visitors, so
 * money and charm carry over from test to test. Where that matters, a test makes fresh accounts or
 * compares with the charm before.
 */
import { expect, test } from "vitest";
import { boxGrades } from "../../../wire/gifts";
import { accounts } from "../../world/accounts";
import { shiftClock } from "../../world/clock";
import { countInBag, putInBag } from "../bag/bags";
import { pieceCids } from "../bag/commodities";
import { groups } from "../chat/groups";
import { payFromPurse } from "../pay/purse";
import { quotePurchase } from "../pay/sales";
import "./roomGifts";
import { requireGift } from "../bag/giftCatalog";
import { ban } from "../room/bans";
import { becomeGuard } from "../room/roomGuards";
import { rooms } from "../room/rooms";
import { sayAsBot } from "../room/sayAsBot";
import { hideInRoom } from "../room/stealth";
import { enterRoom } from "../room/visits";
import { openBoxes } from "./boxes";
import { rewardSpending } from "./gifts";
import { giveInRoom } from "./giveInRoom";
import { boxCid, boxKeyCid } from "./luck";
import { recentLuckyOnes } from "./luckyOnes";

const [host, ann, ben, away] = ["阿柚", "安安", "小北", "阿哲"].map((name) => accounts.create({ name, money: 1000 }));
if (!host || !ann || !ben || !away) throw new Error("Nobody there");
const room = rooms.create(host, {});
for (const who of [ann, ben]) enterRoom(room, who);
/**
 * The basic wish is one gift of 100 cents for ben; the tests override single fields of it.
 */
const wish = { rid: room.config.rid, uids: `${ben.uid}`, giftId: 1, giftNum: 1 };

test.each([
  ["a negative count", { giftNum: -3 }, "礼物数量有误"],
  ["a fraction", { giftNum: 0.5 }, "礼物数量有误"],
  ["no receiver", { uids: "" }, "请至少选择一个赠送对象"],
  ["the giver himself", { uids: `${ben.uid},${ann.uid}` }, "无法赠送给该用户"],
  ["a user who is not in the room", { uids: `${away.uid}` }, "「阿哲」已离开房间"],
  ["a mount", { giftId: 101 }, "礼物已下架，请重新选择"],
])("a gift in a room is refused for %s", (_, change, text) => {
  // Each of these is refused before the pace limit is taken, so the failed quotes do not count
  // against ann.
  expect(() => quotePurchase("package", ann, { ...wish, ...change })).toThrow(text);
});

test("a visitor gives at most 20 gifts in 10 seconds, not counting those paid by a payment app", () => {
  const fan = accounts.create({ money: 10_000 });
  enterRoom(room, fan);
  const offer = (isPaid = false) => quotePurchase("package", fan, { ...wish, uids: `${host.uid}` }, isPaid);
  // The 20 gifts cost 2000 of the 10,000 cents, so the next refusal comes from the pace and not
  // from an empty purse.
  for (let at = 0; at < 20; at++) payFromPurse(fan, offer());
  expect(offer).toThrow("送礼太快了，休息一下吧");
  // A quote that is already paid skips the pace limit, even while the limit is reached.
  expect(offer(true).price).toBe(100);
  // Moves the clock past the window of 10 seconds instead of waiting.
  shiftClock(10_000);
  expect(offer().price).toBe(100);
});

test("gifts from the bag cost nothing, as long as there are enough", () => {
  putInBag(ann.uid, 1001, 2);
  const give = () => payFromPurse(ann, quotePurchase("package", ann, { ...wish, giftNum: 2, ctype: "gift", price: 0 }));
  give();
  // Two gifts of 100 cents earn ben half, 100, and ann pays nothing. The sum is absolute, so no
  // earlier test may give ben anything.
  expect([ann.money, ben.charm]).toEqual([1000, 100]);
  expect(give).toThrow("背包中的物品已用完，请重新选择");
  // The unchanged charm shows that the refused gift was not delivered.
  expect(ben.charm).toBe(100);
});

// The receiver earns half of what is really paid: nothing for the rose, and 50 of the 100 cents
// left on the milk tea.
test.each([
  ["a rose that it pays in full", 54, 1, 0],
  ["a milk tea with one yuan left to pay", 51, 3, 50],
])("a coupon's discount earns the receiver nothing: %s", (_, coupon, giftId, cents) => {
  const [fan, before] = [accounts.create({ money: 100 }), ben.charm];
  enterRoom(room, fan);
  putInBag(fan.uid, coupon);
  payFromPurse(fan, quotePurchase("package", fan, { ...wish, giftId, ctype: "coupon" }));
  expect(ben.charm - before).toBe(cents);
});

// Each call uses a new giver, so sums left over from one list of gifts cannot flow into the next.
test("an expensive gift brings as many boxes and pieces as small ones of the same sum, and all kinds of them", () => {
  const dropsOf = (...gifts: number[]) => {
    const giver = accounts.create();
    for (const cents of gifts) rewardSpending(giver, cents);
    return [...boxGrades.map(boxCid), ...pieceCids].map((cid) => countInBag(giver.uid, cid));
  };
  expect(dropsOf(4999)).toEqual([0, 0, 0, 0, 0, 0, 0]);
  // The sum holds 26 whole steps of 5000 cents, which bring 26 boxes (8 + 9 + 9) and 26 pieces (6
  // + 7 + 7 + 6). The 4999 above fall just short of one step.
  expect(dropsOf(131_400)).toEqual([8, 9, 9, 6, 7, 7, 6]);
  expect(dropsOf(...Array(1314).fill(100))).toEqual(dropsOf(131_400));
});

test("a guard's badge is shown with his gifts, prizes and messages", () => {
  const fan = accounts.create();
  enterRoom(room, fan);
  becomeGuard(room, fan.uid, host.uid, 2);
  giveInRoom(room, fan, [host], requireGift(1));
  putInBag(fan.uid, boxCid("copper"));
  putInBag(fan.uid, boxKeyCid("copper"));
  openBoxes(fan, "copper", 1, room.config.rid);
  sayAsBot(room, fan, "好听");
  // The last three lines are the gift, the prize and the message, in the order of the calls above.
  expect(room.lines.slice(-3).map(({ extra }) => extra)).toMatchObject([
    { type: "package", defends: 2 },
    { type: "box", defends: 2 },
    { defends: 2 },
  ]);
});

test("prizes do not reveal a hidden visitor", () => {
  const duke = accounts.create({ title: 3 });
  enterRoom(room, duke);
  hideInRoom(room, duke.uid);
  putInBag(duke.uid, boxCid("copper"));
  putInBag(duke.uid, boxKeyCid("copper"));
  // Kept to show that opening the box adds no line to the room.
  const before = room.lines.at(-1);
  openBoxes(duke, "copper", 1, room.config.rid);
  // The prize is still noted for the user, but with room 0, so the list does not tell where he is.
  expect([room.lines.at(-1), recentLuckyOnes()[0]]).toEqual([before, expect.objectContaining({ uid: duke.uid, rid: 0 })]);
});

test("a gift from a simulated user also earns its receiver something", () => {
  const fan = accounts.create({ simulated: true });
  const before = ben.charm;
  giveInRoom(room, fan, [ben], requireGift(1), 2);
  // Two gifts of 100 cents at the usual half, although the giver has no money and no purchase is
  // made.
  expect(ben.charm - before).toBe(100);
});

// On a gift of 100 cents, 80 are earned only if the founder has a title and both giver and
// receiver are in the family; otherwise it is 50.
test.each([
  ["in a family room whose founder has a title", { title: 1 }, ["ann", "ben"], 80],
  ["in a family room whose founder has none", { title: 0 }, ["ann", "ben"], 50],
  ["from a user outside the family", { title: 1 }, ["ben"], 50],
])("the share that the receiver of a gift earns %s", (_, facts, names, cents) => {
  const founder = accounts.create(facts);
  const people = { ann: accounts.create(), ben: accounts.create() };
  groups.put({ id: groups.newId("family"), name: "晚风", owner: founder.uid });
  // The family just put is the last in the list. Only the named people join, which leaves ann
  // outside in the third case.
  groups.join(groups.families().at(-1)?.id ?? 0, ...names.map((name) => people[name as "ann"].uid));
  giveInRoom(rooms.create(founder, {}), people.ann, [people.ben], requireGift(1));
  expect(people.ben.charm).toBe(cents);
});

// The buyer is not among the visitors in either case. Payment makes up for that, but not for a
// ban.
test.each([
  ["who left the room to pay", () => {}, true],
  ["who has been banned meanwhile", (uid: number) => ban(room.config.rid, uid, 60), false],
])("a gift paid by a payment app is delivered or refused for a buyer %s", (_, act, isGiven) => {
  const fan = accounts.create({ money: 100 });
  act(fan.uid);
  expect(() => quotePurchase("package", fan, wish)).toThrow("你已不在该房间");
  const give = () => payFromPurse(fan, quotePurchase("package", fan, wish, true));
  if (isGiven) give();
  else expect(give).toThrow("你已不在该房间");
  // The gift costs all 100 cents, so the money shows whether the purchase went through.
  expect(fan.money).toBe(isGiven ? 0 : 100);
});
