import { unixNow } from "../../world/clock";
import { Refusal } from "../../world/Refusal";

/** When a countdown ends: after minutes, or seconds if below zero. 0 stops it, and nobody counts longer than a day. */
export function endOf(value: number) {
  const length = value > 0 ? value * 60 : -value;
  if (length > 86_400) throw new Refusal("计时不能超过一天");
  return value && unixNow() + Math.round(length);
}
