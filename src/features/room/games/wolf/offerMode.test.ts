/*
 * Checks when the first player is asked to choose the mode. The model is observable, so the
 * waiting offer reacts to it, and the state is changed halfway through the pause between the two
 * checks.
 */
import { observable, runInAction } from "mobx";
import { expect, test, vi } from "vitest";
import { Config } from "../../../../base/phone/Config";
import { chooseWolfMode } from "./chooseWolfMode";
import { offerMode } from "./offerMode";

// An open room page is one of the conditions of the offer, so the mock supplies one.
vi.mock("../../page/findRoomPages", () => ({ findRoomPages: () => [{}] }));
vi.mock("./chooseWolfMode", () => ({ chooseWolfMode: vi.fn() }));

test.each<[string, string, number, number, boolean, boolean?]>([
  ["the owner comes back from the room's settings", "createor", 2, 2, false],
  ["the room's settings bring one a moment after the game", "createor", 0, 2, false],
  ["a guest is on a new phone", "normal", 2, 2, true],
  ["nobody has chosen one", "createor", 0, 0, true],
  ["the sheet that its owner has opened himself is still open", "createor", 0, 0, false, true],
])("is the first player asked for the mode? %s", async (_, purview, mode, later, isAsked, hasAskedForMode = false) => {
  await Config.init();
  vi.useFakeTimers();
  const game = { phase: "wait", mode };
  const model = observable({ isHost: true, room: { rid: 1, purview }, game, hasAskedForMode: false });
  const life = new AbortController();
  offerMode(model as never, life.signal);
  // The offer waits 1000 ms before it looks again. At 500 ms the new mode arrives in time to
  // withdraw it.
  await vi.advanceTimersByTimeAsync(500);
  runInAction(() => {
    model.game.mode = later;
    model.hasAskedForMode = hasAskedForMode;
  });
  await vi.advanceTimersByTimeAsync(1000);
  // Ends an offer that is still waiting for its conditions; an abort is not reported as an error.
  life.abort();
  vi.useRealTimers();
  // Taking the calls out with splice leaves the shared mock empty for the next case.
  expect(vi.mocked(chooseWolfMode).mock.calls.splice(0)).toHaveLength(isAsked ? 1 : 0);
});
