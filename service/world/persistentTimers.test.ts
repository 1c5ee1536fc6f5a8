/*
 * Follows persistent timers through a rolled-back transaction and a restart under fake time. Two
 * starts open the same folder in turn, while `rung` lives outside both and collects the rings in
 * order.
 */
import { mkdtempSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, expect, test, vi } from "vitest";

afterEach(() => vi.useRealTimers());

const minute = 60_000;

test("a timer rings once, even if the service was stopped when it was due", async () => {
  vi.useFakeTimers({ toFake: ["setInterval", "setTimeout", "clearTimeout", "Date"] });
  const folder = mkdtempSync(join(tmpdir(), "quorin-"));
  const rung: string[] = [];
  const start = async () => {
    // Fresh modules hold nothing in memory, so the second start knows only what the folder keeps.
    vi.resetModules();
    const { openWorld, transaction } = await import("./kept");
    const { persistentTimers } = await import("./persistentTimers");
    const ends = persistentTimers<string>("ends", (of) => rung.push(of));
    await openWorld(folder);
    return { ends, whole: transaction };
  };
  const { ends, whole } = await start();
  for (const name of ["ann", "ben", "cem"]) ends.set(name, minute);
  ends.set("dan", 2 * minute);
  ends.clear("ben");
  // The first timeouts of ben and cem still fire after one minute, but find no stored time or a
  // different one, so neither rings.
  ends.set("cem", 3 * minute);
  const refuse = () => {
    ends.clear("ann");
    ends.set("dan", 9 * minute);
    throw new Error("no");
  };
  expect(() => whole(refuse)).toThrow("no");
  await vi.advanceTimersByTimeAsync(minute);
  expect(rung).toEqual(["ann"]);

  // Minute 2.5: dan, due at 2, rings at once after the restart, and cem still has half a minute to
  // wait.
  const later = Date.now() + 1.5 * minute;
  vi.clearAllTimers(); // the service ends
  vi.setSystemTime(later);
  const { ends: again } = await start();
  await vi.advanceTimersByTimeAsync(1);
  expect(rung).toEqual(["ann", "dan"]);
  await vi.advanceTimersByTimeAsync(minute);
  expect(rung).toEqual(["ann", "dan", "cem"]);
  expect(again.at("cem")).toBeUndefined();
});
