import { makeAutoObservable } from "mobx";
import { clock } from "../../base/clock";
import { getLastOrderTime } from "./getLastOrderTime";
import { R } from "./R";

export interface StartTime {
  /** Number of days from today. 0: today. */
  day: number;
  hour: number;
  minute: number;
}

const midnight = (time: number) => new Date(time).setHours(0, 0, 0, 0);
/** Days between two times by the calendar, since a day has 23 or 25 hours when clocks change. */
const dayOffset = (time: number, now: number) => Math.round((midnight(time) - midnight(now)) / 86_400_000);
/** The row of a number, or of the next higher one. The last row for a number above all. */
function rowOf(number: number, rows: readonly string[]) {
  const row = rows.findIndex((text) => Number(text) >= number);
  return row < 0 ? Math.max(0, rows.length - 1) : row;
}

/** Selects when an order begins: day, hour, quarter. The first "hour" of today means: as soon as possible. */
export class TimePickerModel {
  readonly days = R.array("day_list_array");
  dayIndex = 0;
  #clock: () => number;
  /** The time by which rows are offered. Updated only when a wheel turns, so that no row changes under a finger. */
  now: number;
  /** The selected time of day. Not stored as rows, since these differ by day. Hour -1: as soon as possible. */
  wish = { hour: -1, minute: 0 };

  /** `time`: selected so far, in unix seconds. `readClock`: returns the service's time, as the phone's may be wrong. */
  constructor(time: number, readClock = () => clock.now) {
    this.#clock = readClock;
    this.now = readClock();
    makeAutoObservable(this, { days: false }, { autoBind: true });
    if (time <= 0) return;
    const chosen = new Date(time * 1000);
    this.dayIndex = Math.min(2, Math.max(0, dayOffset(time * 1000, this.now)));
    this.wish = { hour: chosen.getHours(), minute: chosen.getMinutes() };
  }

  get hours(): string[] {
    const now = new Date(this.now);
    const first = this.dayIndex ? 0 : now.getHours() + (now.getMinutes() >= 30 ? 1 : 0);
    const hours = Array.from({ length: 24 - first }, (_, index) => `${first + index}`);
    return this.dayIndex ? hours : [R.string("base_now"), ...hours];
  }

  /** Hours that have passed today are replaced by "as soon as possible". */
  get hourIndex() {
    const { hour } = this.wish;
    if (!this.dayIndex && hour < Number(this.hours[1] ?? 24)) return 0;
    return rowOf(hour, this.hours);
  }

  get minutes(): string[] {
    if (this.isNow) return [];
    return [0, 15, 30, 45].slice(this.#firstQuarter()).map(String);
  }
  get minuteIndex() {
    return rowOf(this.wish.minute, this.minutes);
  }

  get isNow() {
    return !this.dayIndex && !this.hourIndex;
  }

  /** The first quarter that is offered: one within five minutes is too soon. */
  #firstQuarter() {
    const now = new Date(this.now);
    const minute = now.getMinutes();
    const hour = Number(this.hours[this.hourIndex]);
    if (!this.dayIndex && hour === now.getHours()) return Math.ceil((minute + 5.5) / 15);
    const isNext = hour === now.getHours() + 1 || (this.dayIndex === 1 && hour === 0);
    return isNext && minute >= 55 ? 1 : 0;
  }

  turn(wheel: "day" | "hour" | "minute", index: number) {
    this.now = this.#clock();
    if (wheel === "day") {
      if (this.wish.hour < 0) this.wish.hour = new Date(this.now).getHours(); // "now" becomes this hour on another day
      this.dayIndex = index;
    } else {
      const number = Number((wheel === "hour" ? this.hours : this.minutes)[index]);
      this.wish[wheel] = number >= 0 ? number : -1;
    }
  }

  /** Counts the days from today, also if midnight has passed while the sheet was open. */
  get choice(): StartTime {
    const now = this.#clock();
    const day = this.dayIndex + dayOffset(this.now, now);
    if (!this.isNow && day >= 0)
      return { day, hour: Number(this.hours[this.hourIndex]), minute: Number(this.minutes[this.minuteIndex]) };
    const earliest = new Date(getLastOrderTime(now) * 1000);
    return { day: dayOffset(earliest.getTime(), now), hour: earliest.getHours(), minute: earliest.getMinutes() };
  }
}
