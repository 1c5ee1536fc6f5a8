import { observable, runInAction } from "mobx";
import { expect, test, vi } from "vitest";
import { createTurnNotifier } from "./createTurnNotifier";

test("a player is told once that it is his turn, also if only the room's state says so", async () => {
  vi.useFakeTimers();
  const now = observable.box(false);
  const tell = vi.fn();
  const call = createTurnNotifier(() => now.get(), tell, new AbortController().signal);
  const counts: number[] = [];
  for (const isSaid of [true, false]) {
    runInAction(() => now.set(true));
    if (isSaid) call();
    await vi.advanceTimersByTimeAsync(1100);
    counts.push(tell.mock.calls.length);
    runInAction(() => now.set(false));
  }
  runInAction(() => now.set(true));
  runInAction(() => now.set(false)); // the turn ends before it could be announced
  await vi.advanceTimersByTimeAsync(1100);
  vi.useRealTimers();
  expect([counts, tell.mock.calls.length]).toEqual([[1, 2], 2]);
});
