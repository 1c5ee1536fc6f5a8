const units = [
  [86_400_000, "天前"],
  [3_600_000, "小时前"],
  [60_000, "分钟前"],
] as const;

/** How long ago something was, as lists show it. */
export function timeAgo(ms: number): string {
  const [size, word] = units.find(([size]) => ms >= size) ?? [];
  return size ? `${Math.floor(ms / size)}${word}` : "刚刚";
}

const beijing = 8 * 3_600_000;
const two = (number: number) => `${number}`.padStart(2, "0");

/** "12-23 20:45", in Beijing time. */
export const dateAndTime = (ms: number) => new Date(ms + beijing).toISOString().slice(5, 16).replace("T", " ");

/** "北京时间12月26日19:33". With date and time zone, so that it is clear on other days and in other countries. */
export function beijingTimeText(ms: number): string {
  const at = new Date(ms + beijing);
  return `北京时间${at.getUTCMonth() + 1}月${at.getUTCDate()}日${two(at.getUTCHours())}:${two(at.getUTCMinutes())}`;
}
