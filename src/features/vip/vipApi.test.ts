/*
 * Checks how `loadMall` reads coupons and the titles' sale, through the real request code with
 * `fetch` replaced.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { loadMall } from "./vipApi";

await Config.init();

async function mallOf(data: object) {
  // The body of a response can be read once, so each call makes a new one.
  vi.spyOn(globalThis, "fetch").mockResolvedValue(Response.json({ success: true, data }));
  return loadMall(new AbortController().signal);
}

// The first coupon has a `cid` and the type "coupon", so its 120 pieces show as "99+". The second
// has neither and gets no badge. An empty array counts as no coupon.
test.each([
  [
    { id: "9", cid: 57, num: "120", type: "coupon", duction_money: "250" },
    { id: "9", off: 250, isUsable: true, badge: "99+" },
  ],
  [
    { id: 9, num: 1, only_newpay: 1, state: 0 },
    { id: "9", off: 0, isUsable: false, badge: "" },
  ],
  [[], undefined],
])("the coupon %o for a thing in the shop is read, whatever its type", async (coupon, read) => {
  const { goods } = await mallOf({ shopCommodities: [{ cid: 5, price: "600", coupon }] });
  expect(goods[0]?.coupon).toEqual(read);
});

test.each([
  [{ end_time: "9" }, { end: 9 }],
  [true, { end: 0 }],
  [false, undefined],
  [[], undefined],
])("the sale of titles is read from %j", async (sales, sale) => expect((await mallOf({ sales })).sale).toEqual(sale));
