/*
 * Tests the game's logic without rendering: reading records, choosing a player's bubble,
 * collecting strokes in a `Sketch`, and timing the result's closing. Records pass through
 * `upsertRecord` before they are read, and sketches report to an array that stands in for sending.
 */
import { expect, test, vi } from "vitest";
import type { Trace } from "../../../../../wire/trace/Trace";
import { Events } from "../../../../base/events";
import type { RoomEvents } from "../../session/events";
import { readRoomSeat, upsertRecord } from "../../session/records";
import { Sketch } from "./board/Sketch";
import { bubbleOf } from "./players/bubbleOf";
import { readGuessPlayer, readGuessRecord } from "./records";
import { ResultModel } from "./results/ResultModel";

const config = (words: object) => upsertRecord(undefined, () => ({}), { ...words }) as never;
const seat = (words: object) => readGuessPlayer(upsertRecord(undefined, readRoomSeat, { position: 0, uid: 7, ...words }));

test("an unexpected state from the service is read as no game", () => {
  expect(readGuessRecord(config({}))).toMatchObject({
    version: 1,
    phase: "wait",
    isRunning: false,
    count: 1,
    current: 0,
    prompt: "",
  });
  // State names are case-sensitive, and a version sent as text becomes a number.
  expect(readGuessRecord(config({ gu_state: "Drawing", gu_version: "2" }))).toMatchObject({ phase: "wait", version: 2 });
  // A version of 0 is kept; only a missing one becomes 1.
  expect(readGuessRecord(config({ gu_state: "drawing", gu_version: 0 }))).toMatchObject({ isRunning: true, version: 0 });
  // "Drawer" with a capital falls back to the audience, and `true` doesn't count as a right guess,
  // though 1 does below.
  expect(seat({ gu_role: "Drawer", gu_guess_right: true })).toMatchObject({ role: "audience", isRight: false, plays: false });
  expect(seat({ uid: 0, gu_origin: 9, gu_role: "drawer", gu_guess_right: 1 })).toMatchObject({
    uid: 9,
    role: "drawer",
    isRight: true,
  });
});

test.each([
  ["choose", { role: "drawer" }, "选词中", "turn"],
  ["drawing", { role: "drawer", guess: "?" }, "绘画中", "turn"],
  ["result", { role: "drawer", guess: "?" }, undefined, undefined],
  ["drawing", { guess: "大象" }, "大象", "wrong"],
  ["drawing", { guess: "+3", isRight: true }, "+3", "right"],
  ["drawing", {}, undefined, undefined],
] as const)("what stands over a player while %s: %o", (phase, player, text, look) => {
  // Each case overrides a guesser who has guessed nothing. Without an expected text, the result
  // must be an empty object.
  expect(bubbleOf(phase, { role: "guesser", guess: "", isRight: false, ...player })).toEqual(text ? { text, look } : {});
});

function sketch() {
  const sent: Trace[] = [];
  const sketch = new Sketch((trace) => sent.push(trace));
  sketch.fit(100, 80);
  return {
    sketch,
    sent,
    // Shows the last drawing sent as x values, with a minus for each point that starts a line.
    // This needs x above 0.
    strokes: () => sent.at(-1)?.segments?.map(({ points }) => points.map(({ start, x }) => (start ? -x : x))),
  };
}

test("each stroke sends the whole drawing; outside the board nothing is drawn, and back on it a new line begins", () => {
  const { sketch: pen, sent, strokes } = sketch();
  pen.begin(10, 10);
  pen.end();
  pen.begin(20, 10);
  // The repeated 20 is skipped. 100 equals the board's width and so counts as outside, like 130.
  // 90 is the first point back inside and starts a new line.
  for (const x of [20, 50, 100, 130, 90, 80]) pen.move(x, 10);
  pen.end();
  expect(strokes()).toEqual([[-10], [-20, 50, -90, 80]]);
  expect(sent).toHaveLength(2);
  expect(sent[1]?.size).toEqual({ width: 100, height: 80 });
  expect(pen.fit(50, 40)).toEqual({ width: 100, height: 80 }); // the board has shrunk on the screen
  pen.undo();
  expect(strokes()).toEqual([[-10]]);
  pen.undo();
  pen.undo();
  // Two strokes and two undos make four; the third undo finds no strokes and sends nothing.
  expect(sent).toHaveLength(4);
});

test("a stroke that the system takes away is sent with the next one, and a reset drops an unfinished one", () => {
  const { sketch: pen, sent, strokes } = sketch();
  pen.begin(10, 10);
  // The cancelled stroke stays in the trace but isn't sent, so the next `end` sends both.
  pen.end(true);
  expect(sent).toEqual([]);
  pen.take({ op: "erase", strokeWidth: 12 });
  pen.begin(20, 10);
  pen.end();
  expect(strokes()).toEqual([[-10], [-20]]);
  expect(sent[0]?.segments?.[1]).toMatchObject({ op: "erase", strokeWidth: 12 });
  pen.begin(30, 10);
  pen.reset();
  // The reset removed the unfinished stroke, so this move and the `end` after it do nothing.
  pen.move(40, 10);
  pen.end();
  expect(sent).toHaveLength(1);
  expect(pen.pen).toMatchObject({ op: "draw", strokeWidth: 4 });
});

test("a result closes ten seconds after it has opened, or after the last like", () => {
  vi.useFakeTimers();
  const events = new Events<RoomEvents>();
  const close = vi.fn();
  new ResultModel({ args: { game: { room: { events } } }, life: new AbortController().signal, close } as never);
  const receive = (subType: string) =>
    events.emit("room.message", { type: "guess", message: "赞", extra: { subType, name: "阿哲" } });
  receive("thumbsUp");
  vi.advanceTimersByTime(9000);
  receive("thumbsUp");
  vi.advanceTimersByTime(9000);
  // Comes at 18 seconds. The like at 9 seconds has moved the closing from 10 to 19, and this
  // message, not being a like, must not move it again.
  receive("right");
  expect(close).not.toHaveBeenCalled();
  // Reaches 19.1 seconds, just past the closing time.
  vi.advanceTimersByTime(1100);
  return vi.waitFor(() => expect(close).toHaveBeenCalledOnce()).finally(vi.useRealTimers);
});
