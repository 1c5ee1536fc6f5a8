/*
 * Counts the wake locks that a fake phone still holds after overlapping calls of `keepScreenOn`.
 */
import { expect, test, vi } from "vitest";
import { keepScreenOn } from "./keepScreenOn";

test("the screen is not kept on when the user leaves a room before the phone has answered", async () => {
  const locks = new Set<object>();
  const request = async () => {
    await undefined;
    const lock = {
      released: false,
      async release() {
        lock.released = true;
        locks.delete(lock);
      },
    };
    locks.add(lock);
    return lock;
  };
  vi.stubGlobal("navigator", { wakeLock: { request } });
  vi.stubGlobal("document", Object.assign(new EventTarget(), { visibilityState: "visible" }));

  // The second `settle` waits for the first and finds its lock held, so one lock remains instead
  // of two.
  await Promise.all([true, true].map(keepScreenOn));
  expect(locks.size).toBe(1);
  await keepScreenOn(false);
  await Promise.all([true, false].map(keepScreenOn));
  expect(locks.size).toBe(0);
});
