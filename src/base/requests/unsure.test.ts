/*
 * Moves a faked clock past the patience of a stored try, replacing only `Date` so that real timers
 * keep running.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../phone/Config";
import { unsure } from "./unsure";

test("a lost try is taken up for ten minutes from its first time on, but never while its answer may come", async () => {
  await Config.init();
  vi.useFakeTimers({ toFake: ["Date"] });
  const first = unsure.begin("tea", 7);
  const second = unsure.begin("tea", 7);
  expect(second).not.toBe(first);
  unsure.forget(second, 7);
  unsure.lose(first);
  vi.setSystemTime(Date.now() + 599_000);
  expect(unsure.find("tea", 8)).toBeUndefined();
  expect(unsure.begin("tea", 7)).toBe(first);
  unsure.lose(first);
  // That makes 601 s since the first begin: taking the try up again did not renew `at`.
  vi.setSystemTime(Date.now() + 2000);
  expect(unsure.find("tea", 7)).toBeUndefined();
});
