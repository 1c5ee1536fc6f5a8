/*
 * Checks how `here.ts` repeats a presence report that failed. The mocked request rejects three
 * times, and five taps show which failures lead to another attempt.
 */
import { expect, test, vi } from "vitest";
import { registerManager } from "../base/managers";
import { Config } from "../base/phone/Config";
import { XhrError } from "../base/requests/XhrError";
import { Session } from "../base/session/Session";
import { reportPresence } from "./appApi";

vi.mock("./appApi", () => ({ reportPresence: vi.fn() }));

test("a service that could not be told is told with the next tap, and one that knows no such question no more", async () => {
  let tap = () => {};
  vi.stubGlobal("addEventListener", (_: string, act: () => void) => (tap = act));
  registerManager("settings", { isJuvenilesModeActive: () => false });
  await Config.init();
  await Session.setValues({ uid: 7, token: "first" });
  const answers = [new XhrError("Conn"), ...[502, 404].map((status) => new XhrError("HttpStatus", undefined, { status }))];
  for (const answer of answers) vi.mocked(reportPresence).mockRejectedValueOnce(answer);
  // Comes last, as the module registers its listener and sends its first report while it loads.
  await import("./here");
  for (let taps = 0; taps < 5; taps++) {
    // Lets the rejection reach the handler that sets `isNews`; otherwise the tap would send
    // nothing.
    await new Promise(setImmediate);
    tap();
  }
  // The import meets "Conn", the first tap 502 and the second 404; later taps send nothing.
  expect(reportPresence).toHaveBeenCalledTimes(answers.length);
});
