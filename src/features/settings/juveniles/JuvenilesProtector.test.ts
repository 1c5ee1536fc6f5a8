/*
 * Checks with a faked clock when the youth mode counts a minute and when it blocks the app. The
 * cover itself is mocked, so the tests look only at the calls to `blockApp` and the stored
 * minutes.
 */
import { expect, test, vi } from "vitest";
import { Config, setting } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";
import { VoiceSession } from "../../../link/VoiceSession";
import { blockApp } from "./blockApp";
import { JuvenilesMode } from "./JuvenilesMode";
import { enforceYouthMode } from "./JuvenilesProtector";

vi.mock("./blockApp", () => ({ blockApp: vi.fn() }));
await Config.init();
/**
 * Month and day have no leading zeros, just as the protector builds its key.
 */
const used = setting("UsedMinutes:2026-6-1", { of: "phone", secret: false });

test("a room that is heard in the background uses up the time of a day", async () => {
  vi.useFakeTimers({ now: new Date("2026-06-01T12:00"), toFake: ["Date", "setTimeout"] });
  const heard = vi.spyOn(VoiceSession, "isAnyOpen", "get").mockReturnValue(true);
  JuvenilesMode.turn(true);
  Config.set(used, "0");
  enforceYouthMode();
  Util.appState = "paused";
  await vi.advanceTimersByTimeAsync(2 * 60_000);
  expect(Config.getInt(used)).toBe(2);
  heard.mockReturnValue(false);
  await vi.advanceTimersByTimeAsync(2 * 60_000);
  vi.useRealTimers();
  // Puts the app back in front, since this state is shared with the cases below.
  Util.appState = "resumed";
  expect(Config.getInt(used)).toBe(2);
});

// At 5:59 the night blocks at once and nothing is counted. From 21:59 three minutes pass into the
// night without a block. From 38, the second minute reaches 40 and stops the counting.
test.each([
  ["5:59", 0, "night", 0],
  ["21:59", 0, undefined, 3],
  ["6:00", 38, "day", 40],
  ["12:00", 40, "day", 40],
])("an app started at %s after %i used minutes is blocked within three: %s", async (time, before, limit, after) => {
  vi.useFakeTimers({ now: new Date(`2026-06-01T${time.padStart(5, "0")}`), toFake: ["Date", "setTimeout"] });
  vi.mocked(blockApp).mockClear();
  JuvenilesMode.turn(true);
  Config.set(used, `${before}`);
  enforceYouthMode();
  await vi.advanceTimersByTimeAsync(3 * 60_000);
  vi.useRealTimers();
  expect(vi.mocked(blockApp).mock.calls).toEqual(limit ? [[limit]] : []);
  expect(Config.getInt(used)).toBe(after);
});
