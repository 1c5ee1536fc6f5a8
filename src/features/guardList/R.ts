/*
 * Texts of the guard list; %1 takes the time left.
 */
import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    sweet_guard: "甜蜜守护",
    open_or_renew: "开通/续费",
    time_left: "剩余%1",
    former: "前任",
    no_guards: "还没有人守护",
  },
});
