/*
 * Checks on a shifted clock that `isBack` cancels the pending end and a later `isAway` starts
 * afresh.
 */
import { expect, test, vi } from "vitest";
import { shiftClock } from "./clock";
import { createDisconnectTimers } from "./createDisconnectTimers";

test("a user who loses the connection again has the full time again", async () => {
  const { isAway, isBack } = createDisconnectTimers();
  const end = vi.fn();
  isAway("ann", 30_000, end);
  isBack("ann");
  shiftClock(29_000);
  isAway("ann", 30_000, end);
  shiftClock(29_000);
  await new Promise(setImmediate);
  expect(end).not.toHaveBeenCalled();
  // Now 31 of the second 30 seconds have passed.
  shiftClock(2000);
  await vi.waitFor(() => expect(end).toHaveBeenCalledOnce());
});
