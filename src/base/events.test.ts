/*
 * Follows one bus through three emits, with listeners that throw, remove others, add others or are
 * registered twice, and ends with a disposed bus.
 */
import { expect, test, vi } from "vitest";
import { Events } from "./events";

test("an event reaches the listeners of that moment, even if some fail or are added or removed meanwhile", () => {
  const report = vi.spyOn(globalThis, "reportError").mockImplementation(() => {});
  const bus = new Events<{ line: string; end: undefined }>();
  const heard: string[] = [];
  const [old, life] = [new AbortController(), new AbortController()];
  const late = () => heard.push("late");
  const first = (line: string) => {
    heard.push(line);
    old.abort();
    bus.addPermanentListener("line", late);
    throw new Error("stumbles");
  };
  bus.addListener("line", first, life.signal);
  bus.addListener("line", () => heard.push("removed"), old.signal);
  bus.emit("line", "a");
  // "late" joined during the emit and has to wait for the next one; "removed" was aborted before
  // its turn.
  expect(heard.splice(0)).toEqual(["a"]);
  expect(report).toHaveBeenCalledOnce();

  bus.addPermanentListener("line", first);
  life.abort(); // removes only the first registration
  bus.emit("line", "b");
  // The permanent registration of first outlives life and now stands behind late.
  expect(heard.splice(0)).toEqual(["late", "b"]);

  bus.dispose();
  bus.addPermanentListener("line", late);
  bus.emit("line", "c");
  expect(heard).toEqual([]);
  report.mockRestore();
});
