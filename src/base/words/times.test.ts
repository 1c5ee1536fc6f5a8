/*
 * Checks the texts for ages, chat messages, order starts and dates against a fixed present. Each
 * test starts with faked timers at the same noon, so a row's offset alone decides its text.
 */
import { autorun } from "mobx";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { formatDate, formatDateDis, formatDateV1, formatOrderTime, formatTimeClock, getDateDiff, getMessageDiff } from "./times";

/**
 * Built from local date parts, because the formatters read local ones too. From noon, an hour's
 * shift by summer time changes no date.
 */
const noon = new Date(2026, 2, 5, 12, 0, 0); // a Thursday
const now = noon.getTime() / 1000;
const day = 86_400;

beforeEach(() => void vi.useFakeTimers({ now: noon }));
afterEach(() => void vi.useRealTimers());

// A limit already belongs to the next unit: 59 is still seconds, 60 a minute. Units round down, so
// 29 days are 4 weeks; 3650 days match no unit.
test.each([
  [-5, "刚刚", "刚刚"],
  [0, "刚刚", "刚刚"],
  [1, "1秒前", "刚刚"],
  [59, "59秒前", "刚刚"],
  [60, "1分钟前", "1分钟前"],
  [3599, "59分钟前", "59分钟前"],
  [3600, "1小时前", "1小时前"],
  [day, "1天前", "1天前"],
  [3 * day, "3天前", "3天前"],
  [8 * day, "1周前", "02-25"],
  [29 * day, "4周前", "02-04"],
  [30 * day, "1个月前", "02-03"],
  [400 * day, "1年前", "01-29"],
  [3650 * day, "很早前", "03-07"],
])("%d seconds ago is %s, and without seconds %s", (age, fine, coarse) => {
  expect([getDateDiff(now - age), formatDateDis(now - age)]).toEqual([fine, coarse]);
});

test("the time above an old message includes the year", () => {
  const at = (...date: [number, number, number, number, number]) => getMessageDiff(new Date(...date).getTime() / 1000);
  expect(at(2026, 2, 4, 9, 7)).toBe("星期三 3/4 9:07");
  expect(at(2026, 2, 1, 18, 30)).toBe("星期日 3/1 18:30");
  expect(at(2019, 2, 15, 18, 30)).toBe("星期五 2019/3-15 18:30");
});

// Midnight today is 0 seconds ahead and fails `ahead > 0`, so it shows the date. Midnight tomorrow
// is 86400 ahead, which gives index 1.
test.each([
  [0, 20, "今天 20:00"],
  [0, 0, "2026-03-05 00:00"],
  [1, 0, "明天 00:00"],
  [2, 8, "后天 08:00"],
  [3, 0, "2026-03-08 00:00"],
  [-1, 23, "2026-03-04 23:00"],
])("an order %d days from now at %d starts %s", (days, hours, text) => {
  expect(formatOrderTime(new Date(2026, 2, 5 + days, hours).getTime() / 1000)).toBe(text);
});

// The 13 hours lead past midnight to 1:00. The start is first 44 hours after the day's midnight,
// index 1, then 20 hours, index 0.
test("a text that depends on the time is drawn again only when it has changed", async () => {
  const life = new AbortController();
  const begin = new Date(2026, 2, 6, 20).getTime() / 1000;
  const drawn: string[] = [];
  autorun(() => drawn.push(formatOrderTime(begin)), { signal: life.signal });
  await vi.advanceTimersByTimeAsync(13 * 3_600_000);
  life.abort();
  expect(drawn).toEqual(["明天 20:00", "今天 20:00"]);
});

test("times and dates keep leading zeros", () => {
  expect([0, 59, 65, 600, 3725].map(formatTimeClock)).toEqual(["00:00", "00:59", "01:05", "10:00", "62:05"]);
  expect([formatDate(now), formatDateV1(now + 7)]).toEqual(["2026-03-05 12:00", "2026-03-05 12:00:07"]);
});
