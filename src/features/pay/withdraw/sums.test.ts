import { expect, test } from "vitest";
import { arrivalOf, centsOf } from "./sums";

test.each([
  ["100", 10_000],
  ["100.", 10_000],
  [" 120 ", 12_000],
  ["100.5", 10_050],
  ["114.99", 11_499],
  ["150", 15_000],
  ["99.99", undefined],
  ["150.01", undefined],
  ["100.001", undefined],
  ["+100", undefined],
  ["1e2", undefined],
  ["", undefined],
])("of 150 yuan '%s' takes %s cents", (text, cents) => {
  expect(centsOf(text, 15_000)).toBe(cents);
});

test("who withdraws reads what arrives and what is kept", () => {
  const terms = { rate: 600_000, leastFee: 200 } as never;
  expect(Object.values(arrivalOf(10_000, terms)).join("")).toBe("到账￥94.00，扣除平台管理费6.0%, 不足2元以2元记");
  expect(arrivalOf(10_000, { rate: 0, leastFee: 200 } as never)).toEqual({ arrives: "到账￥100.00，", fee: "" });
  expect(arrivalOf(undefined, terms).arrives).toBe("");
});
