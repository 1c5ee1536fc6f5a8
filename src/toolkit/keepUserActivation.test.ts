/*
 * Checks on a fake clock that results and errors come through within 40 ms of the work's end.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { keepUserActivation } from "./keepUserActivation";

beforeEach(() => {
  vi.useFakeTimers();
  return () => vi.useRealTimers();
});

test.each([0, 300, 965, 999, 1001, 5000])("a response or a failure after %d ms is passed on", async (ms) => {
  const work = new Promise<string>((done) => setTimeout(() => done("here"), ms));
  const failure = work.then(() => Promise.reject(new Error("refused")));
  const ends = Promise.allSettled([keepUserActivation(work), keepUserActivation(failure)]);
  // Work done at 300 ms waits for the timer at 320; after 960 ms it settles without one.
  await vi.advanceTimersByTimeAsync(ms + 40);
  expect(await ends).toMatchObject([{ value: "here" }, { reason: { message: "refused" } }]);
});
