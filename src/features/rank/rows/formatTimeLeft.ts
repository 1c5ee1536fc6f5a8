import { R } from "../R";

const units = [
  [86_400, "rank_day"],
  [3_600, "rank_hour"],
  [60, "rank_minute"],
] as const;

/** The time left in its largest whole unit: "28天", and "0分钟" when it is over. */
export function formatTimeLeft(seconds: number): string {
  const [size, name] = units.find(([size]) => seconds >= size) ?? units[2];
  return Math.max(0, Math.trunc(seconds / size)) + R.string(name);
}
