/*
 * Texts for guards. Callers pass the values for %1 and %2 after the key; guard_names has level 1
 * at index 0.
 */
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    guard_become: "成为%1的%2",
    guard_renew: "续费%1",
    guard_open: "立即开通",
    guard_opened: "开通成功",
    guard_period: "/7天",
    sweet_guard: "甜蜜守护",
    open_or_renew: "开通/续费",
    time_left: "剩余%1",
    former: "前任",
    no_guards: "还没有人守护",
  },
  arrays: { guard_names: ["CP", "小甜心", "小萌新"] },
});
