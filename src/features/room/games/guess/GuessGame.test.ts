/*
 * Tests the drawing game of one visitor against a small hand-made room. `comeIn` builds a room in
 * the middle of a turn and starts the game on it. The tests then change the room's state, emit its
 * events or draw on the sketch, and compare what the game shows or sends. The mocked `loadWords`
 * is shared, so its recorded calls carry over from test to test unless they are removed.
 */
import { runInAction } from "mobx";
import { expect, test, vi } from "vitest";
import type { Segment, Trace } from "../../../../../wire/trace/Trace";
import { TraceCodec } from "../../../../../wire/trace/TraceCodec";
import { Events } from "../../../../base/events";
import { XhrError } from "../../../../base/requests/XhrError";
import { Session } from "../../../../base/session/Session";
import { Toast } from "../../../../kit/dialogs/Toast";
import type { RoomEvents } from "../../session/events";
import { type RoomMessage, toMessage } from "../../session/RoomMessage";
import { readRoomConfig, readRoomSeat, upsertRecord } from "../../session/records";
import { GuessGame } from "./GuessGame";
import { loadWords } from "./guessApi";

// With an empty list and a chosen word, `GuessGame.loadWords` sets only `word`, as for a drawer
// who has already chosen.
vi.mock("./guessApi", () => ({
  guessApi: { choose: async () => {} },
  loadWords: vi.fn(async () => ({ words: [], word: "鲸鱼" })),
}));
// The user whose seat `comeIn` builds.
vi.spyOn(Session, "uid", "get").mockReturnValue(7);

const stroke: Segment = { op: "draw", color: 0xff242528, strokeWidth: 4, points: [{ start: true, x: 10, y: 10 }] };
const drawn: Trace = { size: { width: 100, height: 80 }, segments: [stroke] };
const image = new TraceCodec(2).encode(drawn);

/** Enters while a turn is running. */
function comeIn(words: object, gu_role: string) {
  // Index 0 is the only seat in `positions`. The version must equal the one that encoded `image`,
  // because the game decodes with the version in the state.
  const config = (words: object) => ({ gu_version: 2, gu_current: 0, ...words });
  const seat = upsertRecord(undefined, readRoomSeat, { uid: 7, gu_aid: 3, gu_role });
  const room = {
    config: upsertRecord(undefined, readRoomConfig, config(words)),
    positions: [seat],
    position: seat,
    events: new Events<RoomEvents>(),
    chat: { sendGuessImage: vi.fn(async (_: string) => {}) },
    socket: { entered: async () => {} },
  };
  const end = new AbortController();
  // Updates the existing record in place. `room` is a plain object, so the game would not notice a
  // new record put into it.
  const change = (words: object) => runInAction(() => void upsertRecord(room.config, readRoomConfig, config(words)));
  // The constructor's reactions run at once, so the state passed to `comeIn` is handled as what
  // was there before the visitor came.
  const game = new GuessGame(room as never, end.signal);
  return { game, room, end, change };
}

test("a visitor who enters during a turn sees the drawing, and keeps it when the state no longer contains it", () => {
  const { game, change } = comeIn({ gu_state: "drawing", gu_image: image }, "guesser");
  expect(game.trace?.segments).toHaveLength(1);
  change({ gu_state: "drawing", gu_prompt: "2个字" });
  // Count and phase are unchanged, so no new phase starts, and a state without an image returns
  // before it touches the drawing.
  expect(game.trace?.segments).toHaveLength(1);
  change({ gu_state: "choose", gu_count: 2 });
  // The new phase clears the drawing. Words are loaded only for a drawer, so a guesser causes no
  // call.
  expect([game.trace, vi.mocked(loadWords).mock.calls]).toEqual([undefined, []]);
});

test("a drawer who comes back keeps his word and his drawing, and no older one replaces it", async () => {
  const { game, change } = comeIn({ gu_state: "drawing", gu_image: image }, "drawer");
  await vi.waitFor(() => expect(game.word).toBe("鲸鱼"));
  game.sketch.begin(20, 20);
  game.sketch.end();
  // One stroke comes from the room's state and one was just drawn. The two undos below remove
  // both.
  expect(game.sketch.trace.segments).toHaveLength(2);
  for (const _ of "12") game.sketch.undo();
  game.sketch.take({ op: "erase" });
  // This state without an image makes the next one a change. Otherwise the reaction would compare
  // equal values and not run, and the test would prove nothing.
  change({ gu_state: "drawing" });
  change({ gu_state: "drawing", gu_image: image });
  // The older image has not refilled the empty sketch or reset its pen. `splice(0)` also empties
  // the list of calls for the tests that follow.
  expect([game.sketch.trace.segments, game.sketch.pen.op, vi.mocked(loadWords).mock.calls.splice(0).length]).toEqual([
    [],
    "erase",
    1,
  ]);
});

test("many quick strokes send fewer drawings than the service allows, and always the last one", async () => {
  const { game, room } = comeIn({ gu_state: "drawing" }, "drawer");
  vi.useFakeTimers();
  for (let stroke = 0; stroke < 100; stroke++) {
    game.sketch.begin(stroke, 20);
    game.sketch.end();
    await vi.advanceTimersByTimeAsync(50);
  }
  // Gives the last throttled drawing time to go out.
  await vi.advanceTimersByTimeAsync(200);
  vi.useRealTimers();
  const sent = room.chat.sendGuessImage.mock.calls.map(([image]) => game.read(image)?.segments?.length);
  // 100 strokes at 50 ms take 5 seconds, which holds 25 intervals of 200 ms. The limit of 27
  // leaves room for one sending at each end. The first has 1 stroke, the last all 100.
  expect([sent.length <= 27, sent[0], sent.at(-1)]).toEqual([true, 1, 100]);
});

test("a visitor who reconnects in a later turn keeps the pushed drawing, although the state has an older one", () => {
  const { game, room, change } = comeIn({ gu_state: "drawing" }, "guesser");
  const draw = (...segments: Segment[]) => {
    const extra = { type: "Guess", subType: "image", image: new TraceCodec(2).encode({ ...drawn, segments }) };
    room.events.emit("room.message", toMessage({ extra }) as RoomMessage);
  };
  // Marks a reconnect: the next drawing counts as part of the phase that the state has yet to
  // announce.
  room.events.emit("room.line");
  draw(stroke, stroke, stroke);
  // This begins a new phase, but the first one since the reconnect, so the three pushed strokes
  // stay and the state's single one is ignored.
  change({ gu_state: "drawing", gu_count: 2, gu_image: image });
  expect(game.trace?.segments).toHaveLength(3);
  // The reconnect was used up by the previous change, so this phase clears the drawing as usual.
  change({ gu_state: "choose", gu_count: 3 });
  expect(game.trace).toBeUndefined();
});

test("likes count from the end of each turn, also those that come before its drawer looks", () => {
  const { game, room, change } = comeIn({ gu_state: "drawing" }, "drawer");
  const like = () =>
    room.events.emit("room.message", toMessage({ content: "赞", extra: { type: "guess", subType: "thumbsUp" } }) as RoomMessage);
  // Each new count starts another result phase, which sets the likes to 0. Three likes in each of
  // two turns therefore give 3, not 6.
  for (const count of [1, 2]) {
    change({ gu_state: "result", gu_count: count });
    for (const _ of "123") like();
  }
  expect(game.likes).toBe(3);
});

test("a drawing that did not arrive is sent again, but not after the visit has ended", async () => {
  const { game, room, end, change } = comeIn({ gu_state: "drawing" }, "drawer");
  room.chat.sendGuessImage.mockImplementation(async () => {
    // Ends the visit while the drawing is on its way, so the failure below is handled with a
    // signal that is already aborted.
    end.abort();
    if (room.chat.sendGuessImage.mock.calls.length > 9) change({}); // stops the retries, so that a failing test ends
    throw new Error("No line");
  });
  game.sketch.begin(20, 20);
  game.sketch.end();
  await new Promise((done) => setTimeout(done));
  expect(room.chat.sendGuessImage).toHaveBeenCalledOnce();
});

test("a refused drawing is not sent again, and its drawer reads why", async () => {
  const { game, room } = comeIn({ gu_state: "drawing" }, "drawer");
  const told = vi.spyOn(Toast, "show").mockReturnValue();
  // An error of this kind counts as a refusal, unlike the plain `Error` in the previous test, so
  // `#send` shows it and plans no retry.
  room.chat.sendGuessImage.mockRejectedValue(new XhrError("Api", "画面太复杂了，请撤销几笔"));
  vi.useFakeTimers();
  game.sketch.begin(20, 20);
  game.sketch.end();
  // A retry would come after 1000 ms, so five seconds would reveal it.
  await vi.advanceTimersByTimeAsync(5000);
  vi.useRealTimers();
  expect([room.chat.sendGuessImage.mock.calls.length, told.mock.calls]).toEqual([1, [["画面太复杂了，请撤销几笔"]]]);
});

test("a drawer's step back closes an open tool, and otherwise leaves the page, also right after he chose his word", async () => {
  const { game } = comeIn({ gu_state: "drawing" }, "drawer");
  await game.choose({ id: 5, word: "鲸鱼" });
  // Choosing a word sets `hasJustChosen` but opens no tool, and `closesFirst` looks only at the
  // tool.
  expect(game.closesFirst()).toBeUndefined();
  game.open("pen");
  game.closesFirst()?.();
  expect(game.tool).toBeUndefined();
});
