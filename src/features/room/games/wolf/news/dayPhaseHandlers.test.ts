/*
 * Checks which dialogs a dead player gets after the news of the night. Handlers are built on a
 * hand-made model, whose clock stands at 100, and a fake dialog stack records what is opened. The
 * news goes in first, the phase moves on while the hunter's shot is still waiting, and then the
 * handler of the last words runs. The paths that were opened, in order, are the result.
 */
import { expect, test, vi } from "vitest";
import { Session } from "../../../../../base/session/Session";
import { stack } from "../../../../../toolkit/stack";
import { readRoomSeat, upsertRecord } from "../../../session/records";
import { dayPhaseHandlers } from "./dayPhaseHandlers";
import { PhaseDialogs } from "./PhaseDialogs";

// Vitest hoists these mocks above the imports, so the handlers already load the fakes.
vi.mock("../../../page/findRoomPages", () => ({ findRoomPages: () => [{}] }));
vi.mock("../../../page/showTurn", () => ({ showTurn() {} }));
vi.spyOn(Session, "uid", "get").mockReturnValue(7);

const gunList = [{ position: 1, role: "none", origin: "8" }];
const dead = (role: string) => ({ deadList: [{ position: 0, role, uid: "7" }], gunList });

test.each([
  [
    "a dead hunter can shoot after the notice, though the village speaks already",
    "hunter",
    dead("hunter"),
    ["/wolf/news", "/wolf/choice"],
  ],
  ["a dead hunter cannot shoot again when another player has died", "hunter", dead("seer"), ["/wolf/news"]],
  ["a dead player who is no hunter cannot shoot", "seer", dead("hunter"), ["/wolf/news"]],
])("%s", async (_, role, news, dialogs) => {
  vi.useFakeTimers();
  const shown: { path: string; close: () => void }[] = [];
  vi.spyOn(stack, "open").mockImplementation(((path: string) => {
    // The result is settled at once, as if the user had closed the dialog, so only the handler's
    // own pause delays the shot.
    const dialog = { path, close: vi.fn(), result: Promise.resolve() };
    shown.push(dialog);
    return dialog;
  }) as never);
  const seat = upsertRecord(undefined, readRoomSeat, { uid: 7, wo_origin: 7, wo_role: role, wo_isDead: 1 });
  const socket = { timestamp: 100, secondsUntil: (end: number) => Math.max(0, end - 100) };
  const game = { phase: "daytimePublishDead", isRunning: true, count: 1 };
  const own = { role, isDead: true };
  const model = { room: { config: { counter: 105 }, socket, positions: [seat] }, aid: 1, game, own, speaker: -1 };
  const told = dayPhaseHandlers(new PhaseDialogs(model as never, new AbortController().signal));
  told.daytimePublishDead?.(news, {});
  // The phase changes before the pause of 1000 ms is over; the shot must be offered all the same.
  game.phase = "daytimeLastWords";
  await vi.advanceTimersByTimeAsync(1000);
  told.daytimeLastWords?.({}, {});
  vi.useRealTimers();
  expect(shown.map(({ path }) => path)).toEqual(dialogs);
  // The second dialog is the shot. The last words must not close it, and cases without a shot pass
  // with an unused mock.
  expect(shown[1]?.close ?? vi.fn()).not.toHaveBeenCalled();
});
