/*
 * Checks how often `presence` reports when its reports fail. Importing the module sends the first
 * report, and simulated taps cause the others.
 */
import { expect, test, vi } from "vitest";
import { registerManager } from "../base/managers";
import { Config } from "../base/phone/Config";
import { XhrError } from "../base/requests/XhrError";
import { Session } from "../base/session/Session";
import { reportPresence } from "./appApi";

vi.mock("./appApi", () => ({ reportPresence: vi.fn() }));

test("presence is reported again with the next tap after a failure, but never again to a service that does not know the request", async () => {
  let tap = () => {};
  // Has to be in place before the import, because the module adds its listener while it loads. The
  // stub keeps that listener as `tap`.
  vi.stubGlobal("addEventListener", (_: string, act: () => void) => (tap = act));
  registerManager("settings", { isJuvenilesModeActive: () => false });
  await Config.init();
  await Session.setValues({ uid: 7, token: "first" });
  const answers = [new XhrError("Conn"), ...[502, 404].map((status) => new XhrError("HttpStatus", undefined, { status }))];
  for (const answer of answers) vi.mocked(reportPresence).mockRejectedValueOnce(answer);
  await import("./presence");
  for (let taps = 0; taps < 5; taps++) {
    // Lets the rejection arrive first, as only that makes the next tap report again.
    await new Promise(setImmediate);
    tap();
  }
  // The import meets the lost connection, the first tap the 502 and the second the 404. The other
  // three taps send nothing.
  expect(reportPresence).toHaveBeenCalledTimes(answers.length);
});
