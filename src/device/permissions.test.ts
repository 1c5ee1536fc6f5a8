import { expect, test, vi } from "vitest";
import { requestPermission } from "./permissions";

test("a web view that knows of no permissions asks for the microphone all the same", async () => {
  const stream = { getTracks: () => [] };
  vi.stubGlobal("navigator", { mediaDevices: { getUserMedia: async () => stream } });
  expect(await requestPermission("RECORD_AUDIO")).toBe(3);
});
