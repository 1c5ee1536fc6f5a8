/*
 * Checks the texts for the sum that arrives and for the fee, including a rate of zero and an
 * unknown sum.
 */
import { expect, test } from "vitest";
import { netPayoutOf } from "./sums";

test("a withdrawal shows the sum that arrives, and the fee", () => {
  const terms = { rate: 600_000, leastFee: 200 } as never;
  // The rate is 600,000 / 1e7 = 0.06, so 9,400 of 10,000 cents arrive. The minimum fee of 200
  // cents reads as 2.
  expect(Object.values(netPayoutOf(10_000, terms)).join("")).toBe("到账￥94.00，扣除平台管理费6.0%, 不足2元以2元记");
  expect(netPayoutOf(10_000, { rate: 0, leastFee: 200 } as never)).toEqual({ arrives: "到账￥100.00，", fee: "" });
  expect(netPayoutOf(undefined, terms).arrives).toBe("");
});
