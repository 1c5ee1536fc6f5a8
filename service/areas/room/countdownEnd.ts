import { unixNow } from "../../world/clock";
import { Refusal } from "../../world/Refusal";

/** When a countdown ends, in seconds. `value`: minutes, or seconds if negative, at most a day. 0 stops it. */
export function countdownEnd(value: number) {
  const length = value > 0 ? value * 60 : -value;
  if (length > 86_400) throw new Refusal("计时不能超过一天");
  return value && unixNow() + Math.round(length);
}
