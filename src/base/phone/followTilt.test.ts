/*
 * Checks how a pull of gravity becomes a rotation, first with plain numbers, then through the
 * running loop with fake timers and a fake event target. The loop test is one sequence: later
 * steps rely on the time and rotation that earlier ones left.
 */
import { observable, runInAction } from "mobx";
import { expect, test, vi } from "vitest";
import { followTilt, rotationFor } from "./followTilt";
import { orientationObserver } from "./stateObservers";

test.each([
  [0, 9.8, 0],
  [-9.8, 0, 90],
  [0, -9.8, 180],
  [9.8, 0, 270],
  [4.9, 4.9, undefined],
  [5, 9, undefined],
  [-7, 7, undefined],
])("a pull of %d and %d is a rotation of %s", (x, y, rotation) => expect(rotationFor(x, y)).toBe(rotation));

test("followTilt listens only while it is wanted, and for one event a second", async () => {
  vi.useFakeTimers();
  const page = new EventTarget();
  const listen = vi.fn(page.addEventListener.bind(page));
  vi.stubGlobal("addEventListener", listen);
  const tilt = (x: number | null, y = 0) =>
    page.dispatchEvent(Object.assign(new Event("devicemotion"), { accelerationIncludingGravity: { x, y } }));
  const isSeated = observable.box(false);
  const life = new AbortController();
  // Aborting at the end rejects the wait that is still pending, which would otherwise be an
  // unhandled rejection.
  followTilt(() => isSeated.get(), life.signal).catch(() => {});
  await vi.advanceTimersByTimeAsync(5000);
  expect(listen).not.toHaveBeenCalled();

  runInAction(() => isSeated.set(true));
  await vi.advanceTimersByTimeAsync(0);
  tilt(-9.8);
  await vi.advanceTimersByTimeAsync(900);
  // Lost: the listener was removed by the first event, and the next one comes only after 1000 ms.
  tilt(0, 9.8);
  expect([orientationObserver.get(), listen.mock.calls.length]).toEqual([90, 1]);
  await vi.advanceTimersByTimeAsync(100);
  tilt(null);
  await vi.advanceTimersByTimeAsync(1000);
  expect(orientationObserver.get()).toBe(90);
  tilt(0, 9.8);
  await vi.advanceTimersByTimeAsync(0);
  expect(orientationObserver.get()).toBe(0);

  runInAction(() => isSeated.set(false));
  await vi.advanceTimersByTimeAsync(5000);
  // Two readings and the null one, which also costs a full pause.
  expect(listen).toHaveBeenCalledTimes(3);
  life.abort();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});
