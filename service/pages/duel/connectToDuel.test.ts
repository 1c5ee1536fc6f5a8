import { expect, test, vi } from "vitest";
import { connectToDuel } from "./connectToDuel";

class Line {
  static readonly OPEN = 1;
  static readonly all: Line[] = [];
  readyState = 1;
  onclose = (_: { code: number }) => {};
  send = vi.fn();
  constructor() {
    Line.all.push(this);
  }
}

test.each([
  ["reconnects after a lost connection", 1006, 2],
  ["does not reconnect after another page has taken its place", 4001, 1],
])("a game's page %s", (_, code, lines) => {
  vi.useFakeTimers();
  vi.stubGlobal("WebSocket", Line);
  vi.stubGlobal("window", { __config: { uid: 1, address: "", token: "" } });
  Line.all.length = 0;
  connectToDuel(() => {});
  Line.all[0]?.onclose({ code });
  vi.advanceTimersByTime(1000);
  expect(Line.all).toHaveLength(lines);
  vi.advanceTimersByTime(20_000);
  expect(Line.all.length > 2).toBe(code !== 4001);
  vi.useRealTimers();
  vi.unstubAllGlobals();
});
