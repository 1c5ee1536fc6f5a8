import { yearsSince } from "../../../../wire/age";
import { clock } from "../../../base/clock";
import { toInt } from "../../../base/read";

/** The age in years, from `year` or from `birthday` in seconds. 0 if neither is known. */
export function readAge(who: { year?: unknown; birthday?: unknown }, now = clock.now): number {
  if ("year" in who) return toInt(who.year);
  const born = toInt(who.birthday);
  return born > 0 ? yearsSince(born * 1000, now) : 0;
}
