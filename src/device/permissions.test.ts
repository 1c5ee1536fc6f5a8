import { expect, test, vi } from "vitest";
import { requestPermission } from "./permissions";

const stream = { getTracks: () => [] };
const locate = (code: number) => ({ getCurrentPosition: (_: unknown, fail: (error: object) => void) => fail({ code }) });

test.each([
  ["the microphone", "RECORD_AUDIO", { mediaDevices: { getUserMedia: async () => stream } }, 3],
  ["its place, which its user does not give", "ALWAYS_LOCATION", { geolocation: locate(1) }, 0],
  ["its place, which nobody finds in time", "ALWAYS_LOCATION", { geolocation: locate(3) }, 3],
])("a web view that knows of no permissions asks for %s all the same", async (_, permission, navigator, answer) => {
  vi.stubGlobal("navigator", navigator);
  expect(await requestPermission(permission)).toBe(answer);
});
