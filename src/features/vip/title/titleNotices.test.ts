/*
 * Checks `titleNotices` against one base offer, of which each case replaces a few facts, at a
 * fixed moment passed in as `now`.
 */
import { expect, test } from "vitest";
import { Config } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";
import { titleNotices } from "./titleNotices";

await Config.init();
// When this is true, `isSoldByAppStore` holds and the discount texts expected below are left out.
Util.isVerify = false;

const day = 86_400;
const now = new Date(2021, 2, 7).getTime() / 1000;
/**
 * The half days make the rounding visible. A renewal has 10.5 + 30 days left, cut to 40; in the
 * sale it is 1.5 + 30, rounded up to 32. The price gives 8000 / 10000, so 8 tenths.
 */
const offer = { price: 8000, fullPrice: 10_000, bonus: 500, end: now + 10.5 * day, renewsInSale: false };
const sale = { end: now + 1.5 * day };
const until = "当前爵位有效期至2021-3-17";

test.each([
  ["a title in force", {}, "renew", undefined, [until, "40天内购买该爵位可享受6折续费"]],
  ["one that can hardly be renewed", { end: now - 29.5 * day }, "renew", undefined, ["当前爵位有效期至2021-2-5"]],
  ["a first one", {}, "first", undefined, []],
  ["a first one in a sale", { bonus: 0 }, "first", sale, ["活动期间购买该爵位可享受8折优惠"]],
  ["one that is given something with", {}, "first", sale, []],
  ["a renewal in a sale", { bonus: 0, renewsInSale: true }, "renew", sale, [until, "32天内购买该爵位可享受8折续费"]],
  ["a sale that does not say its end", { bonus: 0, renewsInSale: true }, "renew", { end: 0 }, [until]],
  ["no price before the sale", { bonus: 0, fullPrice: 0 }, "first", sale, []],
] as const)("%s", (_, facts, mode, sale, notices) => {
  expect(titleNotices({ ...offer, ...facts } as never, mode, sale, now)).toEqual(notices);
});
