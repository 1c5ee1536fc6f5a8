/*
 * Checks what `requestPermission` answers when `navigator.permissions` is missing and only the
 * outcome of asking counts.
 */
import { expect, test, vi } from "vitest";
import { requestPermission } from "./permissions";

const stream = { getTracks: () => [] };
const locate = (code: number) => ({ getCurrentPosition: (_: unknown, fail: (error: object) => void) => fail({ code }) });

// The refusal has to run before the timeout: code 3 counts as consent, and `given` then keeps
// "geolocation" for later cases.
test.each([
  ["the microphone", "RECORD_AUDIO", { mediaDevices: { getUserMedia: async () => stream } }, 3],
  ["the location, which the user refuses", "ALWAYS_LOCATION", { geolocation: locate(1) }, 0],
  ["the location, which is not found in time", "ALWAYS_LOCATION", { geolocation: locate(3) }, 3],
])("requestPermission asks for %s in a web view without a list of permissions", async (_, permission, navigator, answer) => {
  vi.stubGlobal("navigator", navigator);
  expect(await requestPermission(permission)).toBe(answer);
});
