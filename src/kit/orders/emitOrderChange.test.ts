import { expect, test, vi } from "vitest";
import { eventCenter } from "../../base/events";
import { emitOrderChange } from "./emitOrderChange";

test("a change of an order is announced at once, and once more after the last of several", () => {
  vi.useFakeTimers();
  const look = vi.fn();
  eventCenter.addPermanentListener("Order.Change", look);
  for (const _ of "12") emitOrderChange();
  expect(look).toHaveBeenCalledTimes(2);
  vi.runAllTimers();
  expect(look).toHaveBeenCalledTimes(3);
  vi.useRealTimers();
});
