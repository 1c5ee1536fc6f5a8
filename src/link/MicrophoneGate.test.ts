/*
 * Drives real voice sessions against a fake engine and compares two things: `isOn`, what the
 * engine was last told, and `air`, the session's gate, which says what the user and the others are
 * shown. Orders reach the fake through `methods`, and its events go back through `tell`. Both
 * arrive with a delay, so the tests wait for them. The wish to speak is shared by all sessions of
 * a test.
 */
import { observable, runInAction } from "mobx";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { eventCenter } from "../base/events";
import { Util } from "../base/phone/Util";
import { registerNative } from "../device/channel";
import { overlays } from "../toolkit/overlays";
import { recordings } from "./recordings";
import { VoiceSession } from "./VoiceSession";

/** Whether the engine's microphone is open, by the last call to it. Leaving the channel closes it. */
let isOn = false;
let tell = (_: object) => {};
const methods: Record<string, (argument: never) => unknown> = {
  // Reports the join from a timer, so that there is a moment in which the session has the engine
  // but no connection.
  joinChannel: () => void setTimeout(() => tell({ type: "onJoinChannelSuccess" })),
  leaveChannel() {
    isOn = false;
    setTimeout(() => tell({ type: "onLeaveChannel" }));
  },
  muteLocalAudioStream: (muted: boolean) => (isOn = !muted),
};
// Has a function for every name, so engine calls that no test cares about answer "0".
registerNative("agora", {
  methods: new Proxy({}, { get: (_, name: string) => async (argument: never) => methods[name]?.(argument) ?? "0" }),
});
registerNative("agora.message", { listen: (listener) => void (tell = listener) });

const wish = observable({ isOn: true });
const want = (isOn: boolean) => runInAction(() => (wish.isOn = isOn));
const lives: AbortController[] = [];
const heard: string[] = [];

async function talk({ isBack = false } = {}) {
  const life = new AbortController();
  lives.push(life);
  const handleEngineEvent = (type: string) => void heard.push(type);
  const channel = () => ({ name: "c", token: "k", profile: 0, isLoud: false }) as const;
  const session = new VoiceSession({
    life: life.signal,
    isBack,
    channel,
    wants: () => wish.isOn,
    handleEngineEvent: handleEngineEvent,
    fail() {},
  });
  session.join();
  // A session that has to wait for the engine would not connect here, so it is returned at once.
  if (session.air.hasEngine) await vi.waitUntil(() => session.air.isConnected);
  return { session, air: session.air, end: () => life.abort() };
}

beforeEach(() => {
  Util.appState = "resumed";
  want(true);
  heard.length = 0;
});
afterEach(() => {
  // Ends the sessions, or else the next test would start with the engine taken.
  for (const life of lives.splice(0)) life.abort();
});

test("a microphone switched on in the background opens when the app is shown, and stays open until muted", async () => {
  want(false);
  const { air } = await talk();
  Util.appState = "paused";
  want(true);
  expect([isOn, air.isOpen, air.hurdle]).toEqual([false, false, "unseen"]);
  Util.appState = "resumed";
  await vi.waitUntil(() => isOn);
  Util.appState = "paused";
  expect(air.isOpen).toBe(true);
  // Switching off makes the gate forget that the user has seen the app. Switching on again in the
  // background therefore leaves the microphone closed, although it was open a moment ago.
  want(false);
  want(true);
  await vi.waitUntil(() => !isOn);
  expect(air.isOpen).toBe(false);
});

test("a reconnect opens the microphone also in the background, the end of a call only when the app is shown", async () => {
  const room = await talk();
  Util.appState = "paused";
  tell({ type: "onConnectionInterrupted" }); // ignored, as this engine will not report its reconnect
  expect([isOn, room.air.isOpen]).toEqual([true, true]);
  // Clears `isConnected` but not the knowledge that the user has seen the app, so the next join
  // makes the gate open without a look at the phone.
  tell({ type: "onConnectionInterrupted", message: { tellsReturn: true } });
  expect(room.air.hurdle).toBe("line");
  tell({ type: "onJoinChannelSuccess" });
  expect([isOn, room.air.isOpen]).toEqual([true, true]);

  Util.appState = "resumed";
  // The call takes the engine from the room. The room's wish then no longer counts, and its gate
  // forgets that the app was seen, so after the call it stays "unseen" until the app is shown.
  const call = await talk();
  expect([room.air.hasEngine, call.air.isOpen]).toEqual([false, true]);
  Util.appState = "paused";
  call.end();
  await vi.waitUntil(() => room.air.isConnected);
  expect([isOn, room.air.hurdle]).toEqual([false, "unseen"]);
  Util.appState = "resumed";
  await vi.waitUntil(() => isOn);
  expect(room.air.isOpen).toBe(true);
});

test("a room that continues after its page has loaded again waits until a game that has the engine ends", async () => {
  const game = await talk();
  const room = await talk({ isBack: true });
  expect([game.air.isOpen, room.air.hasEngine]).toEqual([true, false]);
  game.end();
  await vi.waitUntil(() => room.air.isOpen);
});

test("the microphone is closed during a recording", async () => {
  const { air } = await talk();
  const clip = new AbortController();
  recordings.begin(clip.signal);
  await vi.waitUntil(() => !isOn);
  expect(air.isOpen).toBe(false);
  clip.abort();
  await vi.waitUntil(() => isOn);
  expect(air.isOpen).toBe(true);
});

test("a session that joins again gets its own order to open the microphone", async () => {
  const { session, air } = await talk();
  expect(isOn).toBe(true);
  session.join();
  // The gate reports closed as soon as the session joins again, while the engine has not been told
  // anything yet.
  expect([isOn, air.isOpen]).toEqual([true, false]);
  await vi.waitUntil(() => air.isConnected);
  expect([isOn, air.isOpen, heard]).toEqual([true, true, ["onJoinChannelSuccess", "onJoinChannelSuccess"]]);
});

test.each([
  ["wanted to speak meanwhile", false],
  ["was on air all the time", true],
])("the microphone of a user who returns to a locked app opens only after he has unlocked it: he %s", async (_, before) => {
  want(before);
  const { air } = await talk();
  Util.appState = "paused";
  want(true);
  expect(air.isOpen).toBe(before);
  const lock = new AbortController();
  const states: boolean[] = [];
  // Locks the app in the very event that reports its return, the moment at which the gate could
  // take the user for present.
  eventCenter.addListener("System.AppLifecycleState", () => overlays.show("lock", null, lock.signal), lock.signal);
  // Keeps every order, as a microphone that opens for an instant would not show in `isOn`
  // afterwards.
  methods.muteLocalAudioStream = (muted: boolean) => states.push((isOn = !muted));
  Util.appState = "resumed";
  await new Promise((done) => setTimeout(done, 5));
  // A microphone that was open gets one order to close, and one that was closed gets none. In
  // neither case may `true` appear before the lock ends.
  expect([states, air.hurdle]).toEqual([before ? [false] : [], "unseen"]);
  lock.abort();
  await vi.waitUntil(() => isOn);
});
