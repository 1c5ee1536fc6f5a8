/*
 * Plays through sleep, changed clocks and late responses with three simulated clocks, and checks
 * what `Clock` makes of them. The mocks of `performance.now` and `Date.now` read `page` and
 * `phone`, while `service` reaches the clock only through `tell`. Tests move these shared
 * variables with `pass`, or one alone to make a clock jump; each test starts from the same values.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Clock, type Stopwatch } from "./Clock";

const minute = 60_000;
const begin = 1_800_000_000_000;

/** The clocks of page, phone and service, in milliseconds. The page's one stands still while the phone sleeps. */
let page = 0;
let phone = 0;
let service = 0;
const pass = (ms: number, { asleep = false } = {}) => {
  page += asleep ? 0 : ms;
  phone += ms;
  service += ms;
};
/**
 * The service tells whole seconds, so the true time may be up to 999 ms later; the grain of 1000
 * says so.
 */
const tell = (clock: Clock) => clock.tell(Math.floor(service / 1000) * 1000, 1000);
const off = (clock: Clock) => Math.round((clock.now - service) / 1000);
/**
 * Both bounds in minutes. They differ by the time that may have been sleep: [1, 61] means one
 * certain minute and 60 in doubt.
 */
const minutes = ({ atLeast, atMost }: Stopwatch) => [atLeast(), atMost()].map((ms) => ms / minute);

beforeEach(() => {
  [page, phone, service] = [5000.7, begin + 60 * minute, begin];
  vi.spyOn(performance, "now").mockImplementation(() => page);
  vi.spyOn(Date, "now").mockImplementation(() => phone);
});
afterEach(() => void vi.restoreAllMocks());

test("the clock keeps the service's time and measures durations when the phone sleeps or its clock is changed", () => {
  const clock = new Clock();
  expect(off(clock)).toBe(3600);
  tell(clock);
  const [start, since] = [clock.now, clock.start()];
  const passed = () => minutes(since);

  phone -= 60 * minute; // the user corrects the clock
  pass(minute);
  expect([off(clock), ...passed()]).toEqual([0, 1, 1]);
  expect([clock.isOver(start + 2 * minute), clock.isOver(start)]).toEqual([false, true]);

  // Makes the corrected phone clock the new baseline. Without this, the next jump would only bring
  // back the old lead, and no doubt would arise.
  tell(clock);
  phone += 60 * minute; // the clock is wrong again, or the phone has slept
  expect(passed()).toEqual([1, 61]);
  expect(clock.isOver(start + 2 * minute)).toBe(false);
  // The service's time has not moved on, so none of the 60 doubtful minutes counts as sleep and
  // the upper bound falls back to 1.
  tell(clock);
  expect([off(clock), ...passed()]).toEqual([0, 1, 1]);

  pass(30 * minute, { asleep: true });
  expect([off(clock), ...passed()]).toEqual([0, 1, 31]);
  tell(clock);
  expect([off(clock), ...passed()]).toEqual([0, 31, 31]);

  // The phone's clock did not run ahead, so there is no doubt to turn into sleep: the time shifts,
  // the durations stay.
  service += 60 * minute; // the service itself was wrong
  tell(clock);
  expect([off(clock), ...passed()]).toEqual([0, 31, 31]);
});

test("an old response hides no sleep, and a duration that starts after the sleep does not include it", () => {
  const clock = new Clock();
  tell(clock);
  const before = clock.start();
  const asked = clock.start();
  const old = Math.floor(service / 1000) * 1000;
  pass(120 * minute, { asleep: true });
  const [after, read] = [clock.start(), clock.start({ mayBeOld: true })];
  const all = () => [before, after, read].map(minutes);
  const inDoubt = [
    [0, 120],
    [0, 0],
    [0, 120],
  ];
  expect(all()).toEqual(inDoubt);
  // `asked` began before the sleep, so this answer may be older than it. All 120 minutes stay in
  // doubt instead of being dismissed as a changed clock.
  clock.tell(old, 1000, asked);
  expect([off(clock), ...all()]).toEqual([0, ...inDoubt]);
  tell(clock);
  expect([off(clock), ...all()]).toEqual([0, [120, 120], [0, 0], [120, 120]]);

  const again = clock.start();
  phone += 60 * minute; // the clock is put forward
  const meanwhile = clock.start();
  pass(minute);
  expect([again, meanwhile].map(minutes)).toEqual([
    [1, 61],
    [1, 1],
  ]);
  // `now` includes the doubtful hour and `nowAtLeast` leaves it out.
  expect(clock.nowAtLeast).toBe(clock.now - 60 * minute);
  tell(clock);
  expect([off(clock), ...[again, meanwhile].map(minutes)]).toEqual([0, [1, 1], [1, 1]]);
});

test("a new page knows the time at once, but no time counts as over before the service has told it", () => {
  // The clocks share this object as stored settings: `tell` writes the lead into it, and a later
  // clock reads it until it is told the time itself.
  const kept = { lead: 0 };
  tell(new Clock(kept));
  pass(10 * minute);
  const next = new Clock(kept);
  expect([off(next), next.isOver(begin)]).toEqual([0, false]);
  phone -= 60 * minute; // the clock is corrected while the app is closed
  const last = new Clock(kept);
  expect([off(last), last.isOver(begin)]).toEqual([-3600, false]);
  tell(last);
  expect([off(last), last.isOver(begin), last.isOver(begin + 11 * minute)]).toEqual([0, true, false]);
  expect([kept.lead, last.now].filter(Number.isInteger)).toHaveLength(2); // settings read only whole numbers
});

test("the earliest possible time is not before the time just told, even if the phone's clock ticks while it is read", () => {
  const clock = new Clock();
  clock.tell(begin);
  // Each reading is 1 ms later than the one before. Subtracting the doubt from `now` would read
  // twice and could give `begin - 1`.
  vi.mocked(Date.now).mockImplementation(() => phone++);
  expect(clock.nowAtLeast).toBe(begin);
});
