import { expect, test, vi } from "vitest";
import { Events } from "./events";

test("each emit reaches those who listen at that moment, whatever listeners do", () => {
  const report = vi.spyOn(globalThis, "reportError").mockImplementation(() => {});
  const bus = new Events<{ line: string; end: undefined }>();
  const heard: string[] = [];
  const late = () => heard.push("late");
  const removed = () => heard.push("removed");
  const first = (line: string) => {
    heard.push(line);
    bus.removeListener("line", removed);
    bus.addListener("line", late);
    throw new Error("stumbles");
  };
  const old = new AbortController();
  bus.addListener("line", first, old.signal);
  bus.addListener("line", removed);
  bus.emit("line", "a");
  expect(heard.splice(0)).toEqual(["a"]);
  expect(report).toHaveBeenCalledOnce();

  bus.removeListener("line", first);
  bus.addListener("line", first);
  old.abort(); // ends the first registration, which is gone already
  bus.emit("line", "b");
  expect(heard.splice(0)).toEqual(["late", "b"]);

  bus.dispose();
  bus.addListener("line", first);
  bus.emit("line", "c");
  expect(heard).toEqual([]);
  report.mockRestore();
});
