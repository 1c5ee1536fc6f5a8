import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Clock } from "./Clock";

const minute = 60_000;
const begin = 1_800_000_000_000;

/** The phone's clock, and what truly passes. A page's own time stands still while its phone sleeps. */
let page = 0;
let phone = 0;
let service = 0;
const pass = (ms: number, { asleep = false } = {}) => {
  page += asleep ? 0 : ms;
  phone += ms;
  service += ms;
};
const tell = (clock: Clock) => clock.tell(Math.floor(service / 1000) * 1000, 1000);
const off = (clock: Clock) => Math.round((clock.now - service) / 1000);

beforeEach(() => {
  [page, phone, service] = [5000.7, begin + 60 * minute, begin];
  vi.spyOn(performance, "now").mockImplementation(() => page);
  vi.spyOn(Date, "now").mockImplementation(() => phone);
});
afterEach(() => void vi.restoreAllMocks());

test("it keeps the service's time and what has passed, whatever becomes of the phone's clock", () => {
  const clock = new Clock();
  expect(off(clock)).toBe(3600);
  tell(clock);
  const [start, since] = [clock.now, clock.passed];
  const passed = () => [clock.passed - since, clock.perhapsPassed - since].map((ms) => ms / minute);

  phone -= 60 * minute; // it is put right
  pass(minute);
  expect([off(clock), ...passed()]).toEqual([0, 1, 1]);
  expect([clock.isOver(start + 2 * minute), clock.isOver(start)]).toEqual([false, true]);

  tell(clock);
  phone += 60 * minute; // and wrong again, or it has slept
  expect(passed()).toEqual([1, 61]);
  expect(clock.isOver(start + 2 * minute)).toBe(false);
  tell(clock);
  expect([off(clock), ...passed()]).toEqual([0, 1, 1]);

  pass(30 * minute, { asleep: true });
  expect([off(clock), ...passed()]).toEqual([0, 1, 31]);
  tell(clock);
  expect([off(clock), ...passed()]).toEqual([0, 31, 31]);

  service += 60 * minute; // the service itself was wrong
  tell(clock);
  expect([off(clock), ...passed()]).toEqual([0, 31, 31]);
});

test("a new start knows the time at once, but no end for certain until it is told", () => {
  const kept = { lead: 0 };
  tell(new Clock(kept));
  pass(10 * minute);
  const next = new Clock(kept);
  expect([off(next), next.isOver(begin)]).toEqual([0, false]);
  phone -= 60 * minute; // put right while the app was closed
  const last = new Clock(kept);
  expect([off(last), last.isOver(begin)]).toEqual([-3600, false]);
  tell(last);
  expect([off(last), last.isOver(begin), last.isOver(begin + 11 * minute)]).toEqual([0, true, false]);
  expect([kept.lead, last.now].filter(Number.isInteger)).toHaveLength(2); // settings read no others
});
