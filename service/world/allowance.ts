import { now } from "./clock";

/** Each may take so much at once, and a little more every second. Gives whether he may, and counts it then. */
export function allowance(atOnce: number, aSecond: number) {
  const taken = new Map<number, { sum: number; time: number }>();
  return (who: number, amount: number): boolean => {
    const { sum: before, time } = taken.get(who) ?? { sum: 0, time: now() };
    const sum = Math.max(0, before - ((now() - time) / 1000) * aSecond) + amount;
    if (sum > atOnce) return false;
    taken.set(who, { sum, time: now() });
    return true;
  };
}
