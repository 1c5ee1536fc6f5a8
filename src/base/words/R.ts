/*
 * Chinese wording for relative times and days: units such as 分钟前 follow a number, as in 3分钟前, and
 * weekday index 0 is Monday.
 */
import { Resources } from "../R";

export const R = new Resources({
  strings: {
    base_just_now: "刚刚",
    seconds_ago: "秒前",
    minutes_ago: "分钟前",
    hour_ago: "小时前",
    day_ago: "天前",
    week_ago: "周前",
    month_ago: "个月前",
    year_ago: "年前",
    early_ago: "很早前",
    base_today: "今天 ",
    base_tomorrow: "明天 ",
    day_after_tomorrow: "后天 ",
  },
  arrays: {
    base_week_day_array: ["星期一", "星期二", "星期三", "星期四", "星期五", "星期六", "星期日"],
  },
});
