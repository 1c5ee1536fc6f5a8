import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { DropDownAlertModel } from "./DropDownAlertModel";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function alertFor(second?: number) {
  const calls = { tapped: 0, gone: 0 };
  const facts = { style: "info", title: "", message: "阿柚来了", second, onClick: () => calls.tapped++ } as const;
  const alert = new DropDownAlertModel(facts as never, () => calls.gone++);
  const push = (way: number) => {
    alert.hold(50);
    alert.push(50 - way);
    alert.release(80);
  };
  return { alert, calls, push };
}

test("an alert slides in, stays for its time and slides out", () => {
  const { alert, calls } = alertFor(10);
  vi.advanceTimersByTime(10_279);
  expect(alert.leaving).toBe(false);
  vi.advanceTimersByTime(1);
  expect([alert.leaving, calls.gone]).toEqual([true, 0]);
  vi.advanceTimersByTime(280);
  expect(calls).toEqual({ tapped: 0, gone: 1 });
});

test("a double tap on an alert opens its page once", () => {
  const { alert, calls } = alertFor();
  alert.tap();
  alert.tap();
  vi.advanceTimersByTime(5000);
  expect(calls).toEqual({ tapped: 1, gone: 1 });
});

test("an alert closes when pushed up by a quarter of its height, or else stays for its whole time again", () => {
  const { alert, push } = alertFor();
  vi.advanceTimersByTime(3000);
  push(16);
  vi.advanceTimersByTime(3000);
  expect([alert.leaving, alert.pushed]).toEqual([false, 0]);
  push(-60);
  vi.advanceTimersByTime(280);
  expect(alert.leaving).toBe(true);
  const other = alertFor();
  other.push(20);
  expect(other.alert.leaving).toBe(true);
});
