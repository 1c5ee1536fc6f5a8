import { expect, test } from "vitest";
import { clock } from "../../base/clock";
import { getLastOrderTime } from "./getLastOrderTime";
import { TimePickerModel } from "./TimePickerModel";

const at = (clock: string, day = 0) => new Date(`2026-03-0${4 + day}T${clock}:00`).getTime();
const quarters = "0 15 30 45";

test.each([
  // now, day, hour row, hour, minutes
  ["10:00", 0, 1, "10", "15 30 45"],
  ["10:07", 0, 1, "10", "15 30 45"],
  ["10:10", 0, 1, "10", "30 45"],
  ["10:25", 0, 1, "10", "45"],
  ["10:50", 0, 1, "11", quarters],
  ["10:56", 0, 1, "11", "15 30 45"],
  ["10:56", 2, 11, "11", "15 30 45"],
  ["10:56", 1, 0, "0", "15 30 45"],
  ["23:40", 0, 5, "现在", ""],
  ["23:40", 1, 0, "0", quarters],
  ["23:56", 1, 0, "0", "15 30 45"],
])("at %s, day %i and row %i offer hour %s with the minutes %s", (now, day, row, hour, minutes) => {
  const picker = new TimePickerModel(0, () => at(now));
  picker.turn("day", day);
  picker.turn("hour", row);
  expect([picker.hours[picker.hourIndex], picker.minutes.join(" ")]).toEqual([hour, minutes]);
});

test.each([
  ["10:07", at("10:30"), { day: 0, hour: 10, minute: 30 }],
  ["20:00", at("09:15", 1), { day: 1, hour: 9, minute: 15 }],
  ["10:07", 0, { day: 0, hour: 10, minute: 30 }],
  // the earliest start can be tomorrow
  ["23:50", 0, { day: 1, hour: 0, minute: 15 }],
])("a picker opened at %s with the time %i gives the time that it shows", (now, time, choice) => {
  expect(new TimePickerModel(time / 1000, () => at(now)).choice).toEqual(choice);
});

test.each([
  // now, selected time, and the choice (day hour:minute) after each change of the day
  ["20:00", at("20:30"), "1 20:30, 0 20:30, 2 20:30"],
  ["20:10", at("09:15", 1), "0 20:30, 1 9:15"], // 9:15 has passed today, so the earliest start is offered
  ["22:10", 0, "1 22:0, 0 22:30"],
  ["23:40", at("23:15", 1), "0 0:0, 2 23:15"],
])("at %s a change of day keeps the hour of %i if that day has it", (now, time, kept) => {
  const picker = new TimePickerModel(time / 1000, () => at(now));
  const seen = kept.split(", ").map((wish) => {
    const day = Number(wish[0]);
    picker.turn("day", day);
    const { hour, minute } = picker.choice;
    return `${day} ${hour}:${minute}`;
  });
  expect(seen.join(", ")).toBe(kept);
});

test("a time selected for tomorrow is one of today after midnight has passed", () => {
  let now = at("23:58");
  const picker = new TimePickerModel(at("08:15", 1) / 1000, () => now);
  now = at("00:01", 1);
  expect(picker.choice).toEqual({ day: 0, hour: 8, minute: 15 });
});

test("a change of hour keeps the minutes", () => {
  const picker = new TimePickerModel(at("20:45") / 1000, () => at("20:00"));
  picker.turn("hour", 3);
  expect(picker.choice).toEqual({ day: 0, hour: 22, minute: 45 });
});

test("the earliest start follows the service's clock when the phone's is hours ahead", () => {
  clock.tell(at("10:00") - 60_000);
  expect(new TimePickerModel(0).choice).toEqual({ day: 0, hour: 10, minute: 15 });
  expect(getLastOrderTime()).toBe(at("10:15") / 1000);
});
