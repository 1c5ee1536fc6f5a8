/*
 * Runs `CallModel` and its real `CallVoice` against a fake `agora` channel, with fake timers as
 * the clock. `phone` opens a call, `voice` sends an engine event, and `leavel` sends the command
 * that tells why the other side left. The tests then look at the status, the toasts and the
 * reasons given to `leaveCall`. Each test gets its own life signal and channel name.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { eventCenter } from "../../base/events";
import { takeAudioFocus } from "../../base/media/takeAudioFocus";
import { registerNative } from "../../device/channel";
import { Toast } from "../../kit/dialogs/Toast";
import { Agora } from "../../link/Agora";
import { saveMessageAnswer } from "../../link/im/saveMessageAnswer";
import { VoiceSession } from "../../link/VoiceSession";
import type { Entry } from "../../toolkit/PageStack";
import { CallModel } from "./CallModel";
import { leaveCall } from "./callApi";
import type { CallScreenArgs } from "./register";

vi.mock("./callApi", () => ({ leaveCall: vi.fn(async () => 0), loadCallPeer: async () => ({ name: "北岛", icon: "" }) }));
vi.mock("../../base/media/AudioPlayHelper", () => ({ AudioPlayHelper: { ring: vi.fn() } }));
vi.mock("../../link/im/saveMessageAnswer", () => ({ saveMessageAnswer: vi.fn(async () => {}) }));

/**
 * Does nothing until the engine starts to listen; then it is replaced by the real listener below.
 */
let tell = (_: object) => {};
/** Simulates a firewall that blocks all sound. */
let isShut = false;
/**
 * Reports success from a timer, and reads `isShut` only when that timer fires. The time that
 * `phone` advances lets it run.
 */
const join = async () => void setTimeout(() => isShut || tell({ type: "onJoinChannelSuccess" }));
registerNative("agora", { methods: new Proxy({}, { get: (_, name) => (name === "joinChannel" ? join : async () => "0") }) });
registerNative("agora.message", { methods: {}, listen: (listener) => void (tell = listener) });

let life: AbortController;
let channel = "c";
/**
 * Aborts the life signal, as closing a page would. The model relies on this to send "Unknown" and
 * to show the general text if no reason has come.
 */
const close = vi.fn(() => life.abort());

/**
 * With `isActive` the user is the caller and joins at once. Otherwise the call stays in "Init"
 * until `receive`.
 */
async function phone(isActive: boolean) {
  const args: CallScreenArgs = { type: "phone", targetId: 7, token: "k", channelName: channel, messageId: 3, isActive };
  const model = new CallModel({ args, life: life.signal, close } as unknown as Entry<CallScreenArgs>);
  await vi.advanceTimersByTimeAsync(10);
  return model;
}
const voice = (type: string, uid = 7) => tell({ type, message: { uid } });
const leavel = (reason?: unknown, channelName = channel) =>
  eventCenter.emit("im.cmd", { name: "leavel", data: { channelName, reason }, left: 0, message: {} });

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  vi.spyOn(Toast, "show").mockImplementation(() => {});
  life = new AbortController();
  // A new name keeps an ending that was remembered for one test's channel from ending the call of
  // the next.
  channel += "c";
  isShut = false;
});
afterEach(() => {
  life.abort();
  vi.useRealTimers();
});

// No model exists yet when the command is sent, so the constructor has to find the ending by its
// channel name.
test("a refusal that arrives before the page has opened is not lost", async () => {
  leavel(4);
  await phone(true);
  await vi.advanceTimersByTimeAsync(300);
  expect(Toast.show).toHaveBeenCalledExactlyOnceWith("对方正忙，无法接听");
  expect(close).toHaveBeenCalledOnce();
});

/**
 * The channel ends right after the answer, which the model treats like the loss of the other
 * side's voice.
 */
const answerTooLate = async (model: CallModel) => {
  model.receive();
  await vi.advanceTimersByTimeAsync(10);
  voice("onLeaveChannel");
};

// In the last row the voice goes first, which ends the call but holds back the general text until
// the page closes 250 ms later. The reason arrives before that, so its text is the one shown.
test.each<[string, boolean, (model: CallModel) => unknown, string, string?]>([
  ["the caller gives up", true, (model) => model.reject(), "Cancel"],
  ["the called person refuses", false, (model) => model.reject(), "Reject"],
  ["nobody answers", true, () => vi.advanceTimersByTimeAsync(30_000), "Timeout", "长时间未响应"],
  ["the other side refuses", true, () => leavel("3"), "Cancel", "对方已拒绝通话"],
  ["the other side leaves without a reason", true, () => leavel(), "Cancel", "通话已结束"],
  ["the other side's voice goes", true, () => voice("onUserOffline"), "Cancel", "通话已结束"],
  ["the caller has hung up just before the answer", false, answerTooLate, "Cancel", "通话已结束"],
  ["the reason arrives after the voice", true, () => [voice("onUserOffline"), leavel(1)], "Cancel", "对方已取消通话"],
])("a call ends once when %s", async (_, isActive, end, reason, text) => {
  const model = await phone(isActive);
  await end(model);
  // These two late endings must change nothing, as the call is already over: no further reason is
  // sent and no second toast appears.
  model.hangUp();
  voice("onUserOffline");
  await vi.advanceTimersByTimeAsync(300);
  expect(vi.mocked(leaveCall).mock.calls).toEqual([
    [channel, reason],
    [channel, "Unknown"], // sent when the page closes; the service ignores it after the first reason
  ]);
  expect(vi.mocked(Toast.show).mock.calls).toEqual(text ? [[text]] : []);
  expect(close).toHaveBeenCalledOnce();
});

test("a phone that cannot connect its sound says so, and ends the call", async () => {
  isShut = true;
  await phone(true);
  await vi.advanceTimersByTimeAsync(14_000);
  expect(close).not.toHaveBeenCalled();
  // With the 10 ms from `phone` this makes 15,310 ms, enough for the 15,000 ms limit and the 250
  // ms before closing. The 14,010 ms before it were still within the limit.
  await vi.advanceTimersByTimeAsync(1300);
  expect(Toast.show).toHaveBeenCalledExactlyOnceWith("语音连接失败");
  expect(vi.mocked(leaveCall).mock.calls[0]).toEqual([channel, "Cancel"]);
  expect(close).toHaveBeenCalledOnce();
});

test("a user sees that his phone blocks his microphone, until it stops", async () => {
  const model = await phone(true);
  const states = [true, false].map((isWithheld) => {
    tell({ type: "onMicrophoneWithheld", message: { isWithheld } });
    return model.voice.isWithheld;
  });
  expect(states).toEqual([true, false]);
});

test("a refused microphone shows as muted, and entering a room ends the call", async () => {
  vi.spyOn(Agora, "getPermissionStatus").mockResolvedValue("authorized");
  const model = await phone(true);
  tell({ type: "onError", message: { code: 1027 } });
  expect([model.voice.isMute, vi.mocked(Toast.show).mock.calls]).toEqual([true, [["请开启录音权限，启动录音设备错误"]]]);
  const room = new AbortController();
  // Creating the session is enough, without joining: it takes the engine from the call, and the
  // reaction in `CallVoice` ends the call.
  new VoiceSession({ life: room.signal, channel: () => ({}) as never, wants: () => false, handleEngineEvent() {}, fail() {} });
  expect(model.status).toBe("Error");
  room.abort();
});

test("a voice message that plays under an open menu falls silent when the phone rings", async () => {
  const hush = vi.fn();
  takeAudioFocus(hush);
  // The call is not answered here, so the sound must stop when the model is created, not when the
  // user picks up.
  await phone(false);
  expect(hush).toHaveBeenCalledOnce();
});

test("only the called person's voice starts the call, and the duration counts from when he first joined", async () => {
  const model = await phone(true);
  // Neither event may count: 8 is not the called person, and the command names another channel.
  voice("onUserJoined", 8);
  leavel(1, "another");
  expect(model.status).toBe("Wait");
  voice("onUserJoined");
  // Passes the 30 seconds allowed for an answer, which shows that joining has stopped that timer.
  // The second join must not restart the count: 40,100 and 2000 ms make 42 full seconds, hence 42
  // stored durations.
  await vi.advanceTimersByTimeAsync(40_100);
  voice("onUserJoined");
  await vi.advanceTimersByTimeAsync(2000);
  expect(model.status).toBe("Join");
  expect(saveMessageAnswer).toHaveBeenCalledTimes(42);
  expect(saveMessageAnswer).toHaveBeenLastCalledWith(3, { ok: 1, duration: 42 });
});
