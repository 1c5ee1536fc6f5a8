import { expect, test, vi } from "vitest";
import { Countdown } from "./Countdown";

test("a countdown is right after the phone slept, gains nothing from a clock set back, and can start again", async () => {
  vi.useFakeTimers();
  const countdown = new Countdown(new AbortController().signal);
  countdown.start(60);
  await vi.advanceTimersByTimeAsync(2000);
  expect(countdown.left).toBe(58);
  vi.setSystemTime(Date.now() + 30_000);
  await vi.advanceTimersByTimeAsync(1000);
  expect(countdown.left).toBe(27);
  vi.setSystemTime(Date.now() - 600_000);
  await vi.advanceTimersByTimeAsync(1000);
  expect(countdown.left).toBe(26);
  countdown.start(60);
  await vi.advanceTimersByTimeAsync(59_000);
  expect(countdown.left).toBe(1);
  await vi.advanceTimersByTimeAsync(1000);
  expect([countdown.left, vi.getTimerCount()]).toEqual([0, 0]);
  vi.useRealTimers();
});
