import { now } from "./clock";

/** Each may take so much at once, and a little more every second. Gives whether he may, and counts it then. */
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
