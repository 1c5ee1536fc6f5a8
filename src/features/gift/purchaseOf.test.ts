/*
 * Checks that purchaseOf names the bag item only when it covers the gifts for all receivers, here
 * 3 × 2 = 6.
 */
import { expect, test } from "vitest";
import { purchaseOf } from "./purchaseOf";

const rose = { id: 1, name: "玫瑰", price: 1000, isNaming: false, title: 0 };
const choice = { count: 3, receivers: { uids: [9, 7], positions: [0, 3] }, rid: 5, position: -1 };

// Five and six in the bag lie on both sides of the limit. The price stays 6000 and `num` 6 in each
// case.
test.each([
  ["nothing in the bag", undefined, { cid: 0, ctype: "" }],
  ["one too few in the bag", { cid: 8, count: 5 }, { cid: 0, ctype: "" }],
  ["enough in the bag", { cid: 8, count: 6 }, { cid: 8, ctype: "gift" }],
])("three for each of two, with %s", (_, stock, source) => {
  expect(purchaseOf({ ...choice, gift: { ...rose, stock } })).toEqual({
    type: "package",
    money: 6000,
    params: {
      ...{ rid: 5, uids: "9,7", positions: "0,3", position: -1, giftId: 1, giftNum: 3 },
      ...{ price: 1000, ...source, duction_money: 0, version: 1, num: 6 },
    },
  });
});
