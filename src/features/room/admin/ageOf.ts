import { toInt } from "../../../base/read";

const year = 365 * 86_400_000;

/** Told in years, or counted from a birth in seconds, in years of 365 days. 0 where neither is told. */
export function ageOf(who: { year?: unknown; birthday?: unknown }, now = Date.now()): number {
  if ("year" in who) return toInt(who.year);
  const born = toInt(who.birthday);
  return born > 0 ? Math.max(0, Math.floor((now - born * 1000) / year)) : 0;
}
