import { clock } from "../clock";
import { computedByTime } from "./computedByTime";
import { R } from "./R";

const minute = 60;
const hour = 60 * minute;
const day = 24 * hour;

const two = (number: number) => `${number}`.padStart(2, "0");
const at = (time: number) => new Date(time * 1000);
const dayOf = (date: Date) => `${two(date.getMonth() + 1)}-${two(date.getDate())}`;
const clockOf = (date: Date) => `${two(date.getHours())}:${two(date.getMinutes())}`;

/** All times are Unix seconds by the service's clock, shown in the phone's time zone. */

/** "2026-03-05 09:07" */
export const formatDate = (time: number) => `${at(time).getFullYear()}-${dayOf(at(time))} ${clockOf(at(time))}`;

/** "2026-03-05 09:07:30" */
export const formatDateV1 = (time: number) => `${formatDate(time)}:${two(at(time).getSeconds())}`;

/** "2026.03.05" */
export const formatDay = (time: number) => `${at(time).getFullYear()}.${dayOf(at(time)).replace("-", ".")}`;

/** "2026.03.05 09:07" */
export const formatDayTime = (time: number) => `${formatDay(time)} ${clockOf(at(time))}`;

/** Minutes and seconds: "01:05" for 65 seconds. Minutes go on after 59. */
export const formatTimeClock = (seconds: number) => `${two(Math.trunc(seconds / minute))}:${two(seconds % minute)}`;

const ages = [
  [minute, 1, "seconds_ago"],
  [hour, minute, "minutes_ago"],
  [day, hour, "hour_ago"],
  [7 * day, day, "day_ago"],
  [30 * day, 7 * day, "week_ago"],
  [365 * day, 30 * day, "month_ago"],
  [3650 * day, 365 * day, "year_ago"],
] as const;

/** How long ago a time was, in the largest unit that fits, from seconds to years: "3天前". */
export const getDateDiff = (time: number) =>
  computedByTime((now) => {
    const age = now - time;
    if (age <= 0) return R.string("base_just_now");
    const [, unit, name] = ages.find(([end]) => age < end) ?? [];
    return unit ? Math.floor(age / unit) + R.string(name ?? "early_ago") : R.string("early_ago");
  });

/** How long ago a time was, without seconds. From a week on: the date. */
export const formatDateDis = (time: number) =>
  computedByTime((now) => {
    const age = now - time;
    if (age < minute) return R.string("base_just_now");
    return age < 7 * day ? getDateDiff(time) : dayOf(at(time));
  });

/** The time above a chat message: "星期三 3/5 9:07". From 30 days on it includes the year. */
export function getMessageDiff(time: number): string {
  const date = at(time);
  const week = R.array("base_week_day_array")[(date.getDay() + 6) % 7];
  const month = date.getMonth() + 1;
  const days = clock.unix - time < 30 * day ? `${month}/${date.getDate()}` : `${date.getFullYear()}/${month}-${date.getDate()}`;
  return `${week} ${days} ${date.getHours()}:${two(date.getMinutes())}`;
}

/** When an order starts: "明天 20:00". From three days on: the date. */
export const formatOrderTime = (time: number) =>
  computedByTime((now) => {
    const ahead = time - at(now).setHours(0, 0, 0, 0) / 1000;
    const name = (["base_today", "base_tomorrow", "day_after_tomorrow"] as const)[Math.floor(ahead / day)];
    return ahead > 0 && name ? R.string(name) + clockOf(at(time)) : formatDate(time);
  });
