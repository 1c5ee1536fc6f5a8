import { afterEach, expect, test, vi } from "vitest";

afterEach(() => vi.unstubAllEnvs());

test.each([
  ["yes", "?platform=ios", "ios"],
  ["yes", "", "android"],
  ["", "?platform=ios", "android"], // a link cannot turn a browser into a phone app
])("the platform with IN_PHONE_APP=%j and the query %j is %s", async (inPhoneApp, search, expected) => {
  vi.resetModules();
  vi.stubEnv("IN_PHONE_APP", inPhoneApp);
  vi.stubGlobal("location", { search });
  expect((await import("./platform")).platform).toBe(expected);
});
