/*
 * Checks the texts and actions of the bar for single bag items. The raw fields pass through
 * readBagItem first, so the cases cover the reading as well as the choice by type.
 */
import { expect, test } from "vitest";
import { readBagItem } from "../../../kit/bag/BagItem";
import { vipBagActionsFor } from "./vipBagActionsFor";

const at = (hour: number) => new Date(2021, 2, 7, hour, 5).getTime() / 1000;
/**
 * 250 cents must show as 2 coins, because the discount is cut to whole coins.
 */
const key = { coupon_type: "key", ext_name: "金钥匙", duction_money: 250 };

test.each([
  ["gift", { name: "玫瑰" }, { text: "在厅里打赏和一对一赠送玫瑰时可直接使用", acts: [] }],
  ["title", { name: "公爵体验卡" }, { note: "仅限首次开通公爵体验卡时使用", acts: ["send", "use"] }],
  ["title", { is_continue: 1, ext_name: "公爵" }, { note: "仅限续费公爵爵位时使用", acts: ["send", "use"] }],
  ["coupon", key, { text: "购买金钥匙时可抵扣2币", note: "永久有效", acts: ["go"] }],
  [
    "coupon",
    { ...key, only_newpay: "1", dateline: at(9), period_end: at(15) },
    { text: "仅全新账号购买金钥匙时可抵扣2币", note: "有效期：2021-03-07 09:05 至 2021-03-07 15:05" },
  ],
  ["coupon", { coupon_type: "other" }, { text: "", acts: ["go"] }],
  ["header", { period: 7 }, { text: "有效期：7天", acts: ["send", "use"] }],
  ["header", { used: 1, in_use: 1, period_end: at(15) }, { text: "2021-03-07 15:05 失效", acts: ["takeOff"] }],
  ["mounts", { used: 1 }, { text: "永久有效", acts: ["wear"] }],
  ["box", {}, undefined],
])("the bar for a chosen %s with %o", (type, facts, foot) => {
  // Facts that a case leaves out go unchecked, but a given acts list must match in full, so []
  // demands no actions.
  if (foot) expect(vipBagActionsFor(readBagItem({ type, ...facts }))).toMatchObject(foot);
  else expect(vipBagActionsFor(readBagItem({ type, ...facts }))).toBeUndefined();
});
