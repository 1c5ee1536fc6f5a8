import { now } from "./clock";
import { Refusal } from "./Refusal";

/** "1995-3-7" as "1995-03-07". Refuses invalid and future dates, because other clients receive them. */
export function parseBirthday(text = ""): string {
  const [, year = "", month = "", day = ""] = /^(\d{4})-(\d\d?)-(\d\d?)$/.exec(text) ?? [];
  const date = `${year}-${month.padStart(2, "0")}-${day.padStart(2, "0")}`;
  const time = Date.parse(date);
  const isDay = !Number.isNaN(time) && new Date(time).toISOString().startsWith(date); // 31 April would be 1 May
  if (!isDay || Number(year) < 1900 || time > now()) throw new Refusal("请选择有效的日期");
  return date;
}
