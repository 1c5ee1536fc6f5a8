import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { loadMall } from "./vipApi";

test.each([
  [
    { id: "9", cid: 57, num: "120", type: "coupon", duction_money: "250" },
    { id: 9, off: 250, isUsable: true, badge: "99+" },
  ],
  [
    { id: 9, num: 1, only_newpay: 1, state: 0 },
    { id: 9, off: 0, isUsable: false, badge: "" },
  ],
  [[], undefined],
])("the coupon %o of something for sale counts, whatever its own kind is", async (coupon, read) => {
  await Config.init();
  const data = { shopCommodities: [{ cid: 5, price: "600", coupon }] };
  vi.spyOn(globalThis, "fetch").mockResolvedValue(Response.json({ success: true, data }));
  expect((await loadMall(new AbortController().signal)).goods[0]?.coupon).toEqual(read);
});
