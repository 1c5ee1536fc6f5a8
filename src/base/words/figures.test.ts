/*
 * Checks the small pure functions that format or parse numbers and contacts, mostly at the edges
 * of their ranges, where a changed comparison would show first.
 */
import { expect, test } from "vitest";
import { isEmail, isMobile } from "./contacts";
import { parseCents, uidToString } from "./figures";
import { getRoundOnline } from "./getRoundOnline";
import { getVipColor } from "./getVipColor";

// With 100 online and 3999 real users a normal room shows 100 + 73 + 1 = 174; with 101 and 4000 it
// shows 101 + 516 + 2 = 619. Kinds without an entry add no crowd.
test.each([
  ["normal", 4, 0, 4],
  ["normal", 5, 0, 78],
  ["normal", 100, 3999, 174],
  ["normal", 101, 4000, 619],
  ["cp-love", 5, 0, 41],
  ["radio", 0, 0, 200],
  ["radio-defend", 101, 0, 920],
  ["order", 57, 0, 57],
  [undefined, 101, 0, 101],
] as const)("a %s room with %d users online and %d real ones shows %d", (types, online, real, shown) => {
  expect(getRoundOnline(online, real, types)).toBe(shown);
});

test("getVipColor gives the colour of a level", () => {
  const colors = [undefined, 0, 1, 5, 6, 60, 61].map((level) => getVipColor(level));
  expect(colors).toEqual(["#ffffff", "#ffffff", "#53db70", "#53db70", "#17c6f0", "#ffc73a", "#e8f73f"]);
  expect([getVipColor(undefined, false), getVipColor(0, false), getVipColor(41, false)]).toEqual([
    "#ffffff",
    "#6666ff66",
    "#ff9f52",
  ]);
});

// Groups are counted from the left, so a short one comes last.
test("uidToString groups digits by three", () => {
  expect(["123456789", 123456, "1234", ""].map(uidToString)).toEqual(["123·456·789", "123·456", "123·4", ""]);
});

test("isMobile and isEmail accept mobile numbers and e-mail addresses only", () => {
  const mobiles = ["13912345678", "19912345678", "12912345678", "1391234567", "+8613912345678", ""];
  expect(mobiles.map(isMobile)).toEqual([true, true, false, false, false, false]);
  const addresses = ["an.a-1@qq.com", "a@mail.qq.cn", "a@qqcom", "a@q.com", "a@qq.c", "a@q_q.com", "", `a@${"a".repeat(60)}!`];
  expect(addresses.map(isEmail)).toEqual([true, true, false, false, false, false, false, false]);
});

// Both limits are included. "100.5" is padded to 50 cents, and text that does not match gives NaN,
// which fails both comparisons.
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
])("between 100 and 150 yuan centsOf('%s') is %s", (text, cents) => {
  expect(parseCents(text, 10_000, 15_000)).toBe(cents);
});
