import { expect, test } from "vitest";
import { guardPriceWith, readGuardVouchers } from "./GuardVoucher";

test("a card pays a guard in full, a coupon in part, and a used one not at all", () => {
  const of = (type: string, num = 1) => ({ id: "8", num, duction_money: "1000", type });
  const held = readGuardVouchers({ 1: of("defend"), 2: of("coupon"), 3: of("coupon", 0) });
  expect([1, 2, 3].map((level) => guardPriceWith(held.get(level), 5200))).toEqual([0, 4200, 5200]);
});
