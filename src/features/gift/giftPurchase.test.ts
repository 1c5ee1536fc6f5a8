/*
 * Checks how a gift purchase is put together from the user's choice, the gift and at most one item
 * of his bag. Each case of the table runs the same chain that a payment needs: payingBagItemFor
 * decides whether the bag item counts, giftPurchase builds the request from that result, and
 * paymentMethodFor picks the way to pay. The other tests cover the sum that is left to pay and the
 * two scenes without a room. The fixtures are shared, and cases override them by spreading.
 */
import { expect, test } from "vitest";
import type { BagStock } from "./giftApi";
import { giftAmountDue, giftPurchase, payingBagItemFor, paymentMethodFor } from "./giftPurchase";

const rose = { id: 1, name: "玫瑰", price: 1000, isNaming: false, title: 0 };
/**
 * A bag item with a discount of 0 that is open to old payers too, so a case names only the facts
 * it is about.
 */
const held = (type: BagStock["type"], count: number, facts: Partial<BagStock> = {}): BagStock => ({
  cid: 8,
  count,
  type,
  off: 0,
  onlyNew: false,
  isOpen: false,
  ...facts,
});
/**
 * `total` is 3 gifts × 2 receivers = 6. giftPurchase takes it as given and does not work it out,
 * so a case that changes the receivers must change both. The undefined seat must come out as
 * position -1.
 */
const choice = {
  target: 0,
  count: 3,
  total: 6,
  receivers: { uids: [9, 7], positions: [0, 3] },
  room: { rid: 5, position: undefined },
};
/**
 * The fields that describe the bag item in the request when nothing in the bag pays. They go into
 * the expected params as they stand.
 */
const none = { cid: 0, ctype: "", duction_money: 0, num: 6 };
const coupon = { cid: 8, ctype: "coupon", duction_money: 500, num: 6 };

// Prices stand on the edge: 6 × 1000 = 6000, so 6000 is enough and 5999 is not. The coupon for new
// payers is the exception, as even 9999 does not let it pay at once.
test.each([
  ["an empty bag and enough money", undefined, 6000, none, "balance", "balance"],
  ["an empty bag and a cent too little", undefined, 5999, none, "choice", "choice"],
  ["one gift too few in the bag", held("gift", 5), 5999, none, "choice", "choice"],
  ["enough gifts in the bag", held("gift", 6), 0, { ...none, cid: 8, ctype: "gift" }, "balance", "balance"],
  ["enough keys", held("key", 10), 0, { ...none, cid: 8, ctype: "key", num: 0 }, "balance", "balance"],
  ["a coupon", held("coupon", 1, { off: 500 }), 6000, coupon, "balance", "balance"],
  ["a coupon, and too little money", held("coupon", 1, { off: 500 }), 5999, coupon, "coupon", "choice"],
  ["a coupon for the full price", held("coupon", 1, { off: 6000 }), 0, { ...coupon, duction_money: 6000 }, "balance", "balance"],
  ["a coupon for new payers", held("coupon", 1, { off: 500, onlyNew: true }), 9999, coupon, "coupon", "choice"],
])("three gifts for each of two receivers are paid with %s", (_, stock, balance, source, android, ios) => {
  // Later steps must see the filtered item: 5 gifts do not cover 6, so `used` is undefined and the
  // request names no bag item.
  const used = payingBagItemFor({ ...rose, stock }, 6);
  const purchase = giftPurchase({ ...choice, scene: "room", gift: { ...rose, stock }, stock: used });
  expect(purchase).toEqual({
    type: "package",
    money: 6000,
    params: {
      rid: 5,
      uids: "9,7",
      positions: "0,3",
      position: -1,
      giftId: 1,
      giftNum: 3,
      price: 1000,
      version: 1,
      ...source,
    },
    about: ["gift 9 1 x3", "gift 7 1 x3", "gift 5 9,7 1 x3"], // the request names do not depend on what pays
  });
  // Only a coupon that cannot pay at once tells the platforms apart: Android gets the coupon
  // panel, iOS the choice.
  expect([paymentMethodFor(used, 6000, balance, "android"), paymentMethodFor(used, 6000, balance, "ios")]).toEqual([
    android,
    ios,
  ]);
});

test("the sum is for all receivers, less what the bag pays", () => {
  // In order: no item, too few gifts, enough gifts, 6000 - 500 = 5500, and 6000 - 9000, which
  // stops at 0.
  const stocks = [undefined, held("gift", 5), held("gift", 6), held("coupon", 1, { off: 500 }), held("coupon", 1, { off: 9000 })];
  expect(stocks.map((stock) => giftAmountDue(rose, 6, payingBagItemFor({ ...rose, stock }, 6)))).toEqual([
    6000, 6000, 0, 5500, 0,
  ]);
});

test("a gift in a chat names its receiver, a gift for an order names the order", () => {
  const gift = { ...rose, stock: undefined };
  // One receiver, so the total is the count, 3.
  const one = { ...choice, target: 42, gift, total: 3, stock: undefined };
  expect(giftPurchase({ ...one, scene: "private" })).toEqual({
    type: "chat-gift",
    money: 3000,
    params: { to: 42, giftId: 1, giftNum: 3, ...none, version: 1, num: 3 },
    about: "gift 42 1 x3",
  });
  // toMatchObject compares just the listed fields. The order's text "7" must arrive as a bigint.
  expect(giftPurchase({ ...one, scene: "order", order: "7" })).toMatchObject({
    type: "order-more",
    money: 3000,
    params: { id: 7n, gid: 1, num: 3, order_account: 1, target_account: "order" },
  });
});
