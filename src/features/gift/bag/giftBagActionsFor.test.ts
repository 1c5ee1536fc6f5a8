/*
 * Checks, for one bag item per row, which text and which buttons the foot of the bag gets. The raw
 * fields go through `readBagItem` first, so the rows also cover how they are read.
 */
import { expect, test } from "vitest";
import { readBagItem } from "../../../kit/bag/BagItem";
import { giftBagActionsFor } from "./giftBagActionsFor";

/**
 * Built from local time, with months counted from 0, and turned into seconds: 7 March 2021, 09:05.
 */
const end = new Date(2021, 2, 7, 9, 5).getTime() / 1000;
/**
 * 550 is in cents, and the expected texts show 5 whole coins.
 */
const key = { coupon_type: "key", ext_name: "金钥匙", duction_money: 550 };

test.each([
  ["gift", { name: "玫瑰" }, "在厅里打赏和一对一赠送玫瑰时可直接使用", []],
  ["title", { is_continue: 1, ext_name: "子爵" }, "仅限续费子爵爵位时使用", ["give", "use"]],
  ["coupon", key, "购买金钥匙时可抵扣5币", []],
  ["coupon", { ...key, only_newpay: "1" }, "仅全新账号购买金钥匙时可抵扣5币", []],
  ["coupon", { coupon_type: "other" }, "", []],
  ["header", { period: 7 }, "有效期: 7 天", ["give", "use"]],
  ["mounts", {}, "永久有效", ["give", "use"]],
  ["header", { used: 1, in_use: 1, period_end: end }, "2021-03-07 09:05失效", ["takeOff"]],
  ["header", { used: 1, period_end: end }, "有效期: 2021-03-07 09:05 失效", ["wear"]],
  ["mounts", { used: 1, in_use: 1 }, "永久有效", ["takeOff"]],
  ["box", {}, undefined, ["openOne", "open"]],
  ["of tomorrow", {}, undefined, []],
])("the bag tells what the item %s %o is for, and what can be done with it", (type, facts, text, acts) => {
  // A row with an undefined text checks the buttons alone.
  expect(giftBagActionsFor(readBagItem({ type, ...facts }))).toMatchObject({ ...(text !== undefined && { text }), acts });
});
