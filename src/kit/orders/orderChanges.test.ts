/*
 * Checks with fake timers that order news is told at once and once more later.
 */
import { expect, test, vi } from "vitest";
import { eventCenter } from "../../base/events";
import { tellOrderChange } from "./orderChanges";

test("whoever shows orders looks once more behind the last of some changes: the service may know it a moment later", () => {
  vi.useFakeTimers();
  const look = vi.fn();
  eventCenter.addPermanentListener("Order.Change", look);
  // Two calls emit twice at once, but share one late repeat: three in all.
  for (const _ of "12") tellOrderChange();
  expect(look).toHaveBeenCalledTimes(2);
  vi.runAllTimers();
  expect(look).toHaveBeenCalledTimes(3);
  vi.useRealTimers();
});
