import { expect, test, vi } from "vitest";
import { PhaseDialogs } from "./PhaseDialogs";

vi.mock("../../../page/findRoomPages", () => ({ findRoomPages: () => [{}] }));

test("a choice that is sent again stays open, and opens again if a restart of the service gives it more time", () => {
  const config = { counter: 110 };
  const socket = { timestamp: 100, secondsUntil: (end: number) => Math.max(0, end - socket.timestamp) };
  const model = { room: { config, socket }, aid: 1, game: { phase: "getRole", isRunning: true, count: 0 } };
  const teller = new PhaseDialogs(model as never, new AbortController().signal);
  const ends: number[] = [];
  const tell = () => teller.show("grab", 10, ({ end }) => ({ close() {}, end: ends.push(end) }) as never);
  tell();
  tell();
  expect(ends).toEqual([110]);
  socket.timestamp = 120;
  config.counter = 140;
  tell();
  expect(ends).toEqual([110, 140]);
});
