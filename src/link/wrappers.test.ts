import { beforeEach, expect, test, vi } from "vitest";
import { MainChannel } from "../base/phone/MainChannel";
import { EventChannel, MethodChannel, PlatformException, registerNative, replaceMethods } from "../device/channel";
import { Agora } from "./Agora";
import { Permission, Permissions } from "./Permissions";
import { PhoneAuth } from "./PhoneAuth";

const calls: [method: string, argument: unknown][] = [];
let answer: unknown;

/** A native side that records all calls, and returns the same result for each. */
const native = {
  methods: new Proxy(
    {},
    {
      get: (_, method: string) => (argument: unknown) => {
        calls.push([method, argument]);
        if (answer instanceof Error) throw answer;
        return answer;
      },
    },
  ),
};
for (const channel of ["agora", "permissions", "com.zolt.phone.auth", "default_method_channel"] as const)
  registerNative(channel, native);
beforeEach(() => {
  calls.length = 0;
  answer = undefined;
});

test("every argument is sent, including defaults", async () => {
  await Agora.joinChannel("key", "880012", 7);
  await Agora.startAudioMixing("/tmp/song", true);
  await Permissions.requestPermission(Permission.AccessMotionSensor);
  await PhoneAuth.preLogin();
  expect(calls).toEqual([
    ["joinChannel", { channelKey: "key", channelName: "880012", uid: 7, info: "" }],
    ["startAudioMixing", { filePath: "/tmp/song", loopback: true, replace: false, cycle: -1 }],
    ["requestPermission", { permission: "MOTION_SENSOR" }],
    ["preLogin", 5],
  ]);
});

test("a phone app replaces single methods of a channel, and the others stay", async () => {
  const listener = vi.fn();
  registerNative("wechat", { methods: { registerApp: () => "ours", sendAuth: () => "ours" }, listen: (tell) => tell("news") });
  replaceMethods("wechat", { registerApp: () => "theirs" });
  const wechat = new MethodChannel("wechat");
  const asked = [wechat.invokeMethod("registerApp", ""), wechat.invokeMethod("sendAuth", { scope: "", state: "" })];
  expect(await Promise.all(asked)).toEqual(["theirs", "ours"]);
  await new EventChannel("wechat").listen(listener, new AbortController().signal);
  expect(listener).toHaveBeenCalledWith("news");
});

test("a channel that the app does not know is named in the console", () => {
  const complain = vi.spyOn(console, "error").mockReturnValue();
  registerNative("wechta" as "wechat", {});
  expect(complain).toHaveBeenCalledWith(expect.stringContaining('"wechta"'));
});

const status = () => Agora.getPermissionStatus(Permission.RecordAudio);
const check = () => Permissions.checkPermission(Permission.Push);
const request = () => Permissions.requestPermission(Permission.Push);
test.each<[string, unknown, unknown, () => Promise<unknown>]>([
  ["the voice engine's permission", 3, "authorized", status],
  ["the voice engine's permission", 4, "notDetermined", status],
  ["a check", 0, true, check],
  ["a check", -1, false, check],
  ["a check", true, true, check],
  ["a check", undefined, false, check],
  ["a request", 4, "deniedNeverAsk", request],
  ["a request", 7, "notDetermined", request],
  ["a request", false, "denied", request],
  ["a request", undefined, "notDetermined", request],
  ["a song's length", undefined, -1, Agora.getAudioMixingDuration],
  ["a song's length", "183000", 183000, Agora.getAudioMixingDuration],
  ["a login token", '{"resultCode":"8000","token":"t"}', { resultCode: "8000", token: "t" }, PhoneAuth.getLoginToken],
])("%s answered with %j gives %j", async (_, given, result, ask) => {
  answer = given;
  expect(await ask()).toEqual(result);
});

test("getLoginToken gives undefined after a refusal by the operator, and rejects unreadable data", async () => {
  vi.spyOn(console, "warn").mockReturnValue();
  answer = new PlatformException("600011");
  expect(await PhoneAuth.getLoginToken()).toBeUndefined();
  answer = "[]";
  await expect(PhoneAuth.getLoginToken()).rejects.toThrow();
});

test("the build's data is requested once, and again only after a failure", async () => {
  answer = new PlatformException("busy");
  await expect(MainChannel.getBuildConfig()).rejects.toThrow("busy");
  answer = { DEBUG: false, VERSION_CODE: 12 };
  const [first, second] = await Promise.all([MainChannel.getBuildConfig(), MainChannel.getBuildConfig()]);
  expect(first).toBe(second);
  expect(first.VERSION_CODE).toBe(12);
  expect(calls).toHaveLength(2);
});
