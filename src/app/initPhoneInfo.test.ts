import { afterEach, expect, test, vi } from "vitest";

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
});

/** Starts a phone app whose native side gives these answers. */
async function start(methods: object, search = "") {
  vi.resetModules();
  vi.useFakeTimers();
  vi.stubEnv("IN_PHONE_APP", "yes");
  vi.stubGlobal("location", { search });
  const { registerNative } = await import("../device/channel");
  registerNative("default_method_channel", { methods });
  registerNative("device_info", { methods });
  const [{ initPhoneInfo }, { System }] = [await import("./initPhoneInfo"), await import("../base/phone/System")];
  const asked = initPhoneInfo();
  await vi.advanceTimersByTimeAsync(3000);
  await asked;
  return System.domain;
}

const build = "http://api.quorin.localhost:8080/";
const app = { getBuildConfig: () => ({}) };
const naming = (values: object) => ({ ...app, getMetadata: (key: keyof typeof values) => values[key] });
const never = () => new Promise(() => {});
test.each<[string, object, string, string?]>([
  ["names a domain", naming({ MAIN_DOMAIN: "b.quorin.localhost" }), "http://api.b.quorin.localhost:8080/"],
  ["names a domain for an iPhone", naming({ MAIN_DOMAIN: "b.quorin.localhost" }), build, "?platform=ios"],
  ["names other ports", naming({ USE_CUSTOM_PORT: "false" }), "http://api.quorin.localhost/"],
  ["names a foreign domain", naming({ MAIN_DOMAIN: "evil.example" }), build],
  ["has no metadata", app, build],
  ["never answers", { getBuildConfig: never, getMetadata: never, getDeviceInfo: never }, build],
])("an app that %s starts", async (_, methods, domain, search) => {
  vi.spyOn(console, "error").mockReturnValue();
  expect(await start(methods, search)).toBe(domain);
});
