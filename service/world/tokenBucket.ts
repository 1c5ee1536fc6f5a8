import { now } from "./clock";

/**
 * A limit per user: `atOnce` in one go, refilled by `aSecond` every second. Returns whether the amount is allowed, and counts
 * it if so.
 */
export function tokenBucket(atOnce: number, aSecond: number, clock = now) {
  const taken = new Map<number, { sum: number; time: number }>();
  return (who: number, amount: number): boolean => {
    const { sum: before, time } = taken.get(who) ?? { sum: 0, time: clock() };
    const sum = Math.max(0, before - ((clock() - time) / 1000) * aSecond) + amount;
    if (sum > atOnce) return false;
    taken.set(who, { sum, time: clock() });
    return true;
  };
}
