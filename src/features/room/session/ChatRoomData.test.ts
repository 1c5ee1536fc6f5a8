import type { AddressInfo } from "node:net";
import { encode } from "@msgpack/msgpack";
import { autorun, observable, runInAction } from "mobx";
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { WebSocket, WebSocketServer } from "ws";
import { clock } from "../../../base/clock";
import { Config } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";
import { Session } from "../../../base/session/Session";
import { registerNative } from "../../../device/channel";
import { Toast } from "../../../kit/dialogs/Toast";
import { Agora } from "../../../link/Agora";
import { paymentAppVisit } from "../../../link/paymentAppVisit";
import { recordings } from "../../../link/recordings";
import { VoiceSession } from "../../../link/VoiceSession";
import { registerScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { sleep } from "../../../toolkit/timers";
import { roomApi } from "../roomApi";
import { leaveSeat } from "../seatMenu/acts";
import { ChatRoomData } from "./ChatRoomData";
import { registerGame } from "./games";

const seat = (position: number, uid = 0) => ({ position, uid, name: uid ? `用户${uid}` : "" });
const state = (version: number, ...uids: number[]) => ({
  config: { rid: 7, uid: 1, version, name: "小屋" },
  list: Array.from({ length: 9 }, (_, position) => seat(position, uids[position])),
});

/** The functions that release steps in `held`: `gates.get("join")?.()`. */
const gates = new Map<string, () => void>();
const held = new Set<string>();
const pass = (step: string) => (held.has(step) ? new Promise<void>((go) => gates.set(step, go)) : Promise.resolve());

let server: WebSocketServer;
let refusal = "";
/** How many voice tokens were given out. Each connection gets a new one. */
let tokens = 0;
let isReachable = true;
/** The messages in the room's chat. After each new one the sender's connection is cut, without a response. */
let written: object[] = [];
let takesLines = true;
/** The users on the seats before the visitor comes in. */
let before: number[] = [];
const engine: string[] = [];
let tell: (event: object) => void;
/** The room's state as the service knows it. */
let latest: object | undefined;
const realTime = Date.now;
let serviceTime = realTime;
const push = (data: object) => {
  latest = data;
  for (const client of server.clients) client.send(encode({ content: { name: "room.refersh", data } }));
};

function serve() {
  const server = new WebSocketServer({ port: 0 });
  return server.on("connection", (socket) =>
    socket.on("message", async (text) => {
      const { op, index, data } = JSON.parse(`${text}`);
      if (op === "ping") socket.send(encode(Math.floor(serviceTime() / 1000)));
      if (op === "getHistoryMessages")
        socket.send(encode({ i: index, s: true, data: written.map((line) => JSON.stringify(line)) }));
      if (op === "sendMessage") {
        if (takesLines) written.push({ ...data, messageId: written.length + 1 });
        socket.terminate();
      }
      if (op !== "joinChannel") return;
      await pass("join");
      socket.send(encode(refusal ? { i: index, s: false, msg: refusal } : { i: index, s: true, data: `voice${++tokens}` }));
    }),
  );
}

beforeAll(async () => {
  const window = new EventTarget();
  vi.stubGlobal("WebSocket", WebSocket);
  vi.stubGlobal("navigator", { onLine: true });
  vi.stubGlobal("addEventListener", window.addEventListener.bind(window));
  await Config.init();
  await Session.setValues({ uid: 5, token: "t" });
  server = serve();
  const order = (name: string) => async (argument: unknown) => {
    engine.push(typeof argument === "object" ? name : `${name} ${argument}`);
    if (name === "joinChannel") {
      await pass("voice");
      setTimeout(() => tell({ type: "onJoinChannelSuccess" }));
    }
    return 3;
  };
  registerNative("agora", { methods: new Proxy({}, { get: (_, name: string) => order(name) }) });
  registerNative("agora.message", { listen: (listener) => void (tell = listener) });
  vi.stubGlobal("fetch", async (_: string, { signal }: RequestInit) => {
    if (!isReachable) throw new TypeError("Failed to fetch");
    await pass("config");
    signal?.throwIfAborted();
    if (refusal.includes("密码")) return Response.json({ success: false, msg: refusal, error: "password.require" });
    if (refusal.includes("踢出")) return Response.json({ success: false, msg: refusal });
    const { port } = server.address() as AddressInfo;
    return Response.json({
      success: true,
      data: { purview: "normal", ...(latest ?? state(1, ...before)), socket: `ws://127.0.0.1:${port}` },
    });
  });
});
beforeEach(() => {
  engine.length = 0;
  refusal = "";
  isReachable = true;
  takesLines = true;
  written = [{ content: "早", extra: "{}", user: { id: "9" }, messageId: 1 }];
  before = [];
  latest = undefined;
  Toast.dismiss();
  vi.spyOn(Toast, "show").mockReset();
});
afterEach(() => {
  ChatRoomData.instance?.dispose();
  held.clear();
  gates.clear();
});
afterAll(() => server.close());

const [heard, unheard] = ["大家能听到你说话", "语音还没有连上，别人听不到你"];
const said = () => vi.mocked(Toast.show).mock.calls.map(([text]) => text);

const live = async (room: ChatRoomData) => {
  await vi.waitUntil(() => room.voice.joined);
  return room;
};

test("a visitor sees a user who sits down while he is still entering the room", async () => {
  held.add("join");
  const room = ChatRoomData.enter(7);
  await vi.waitUntil(() => gates.has("join"));
  latest = state(2, 0, 9);
  gates.get("join")?.();
  await vi.waitUntil(() => room.positions[1]?.uid === 9);
});

test.each(["config", "join", "voice"])("a visitor who leaves while the %s is under way leaves nothing behind", async (step) => {
  held.add(step);
  const first = ChatRoomData.enter(7);
  await vi.waitUntil(() => gates.has(step));
  const next = ChatRoomData.enter(8);
  held.clear();
  gates.get(step)?.();
  gates.clear();
  await live(next);
  expect(first.voice.joined).toBe(false);
  expect(ChatRoomData.instance).toBe(next);
  await vi.waitUntil(() => server.clients.size === 1);
  const joins = engine.filter((order) => order === "joinChannel").length;
  expect(engine.filter((order) => order.startsWith("leaveChannel"))).toHaveLength(joins - 1);
  expect(engine.lastIndexOf("joinChannel")).toBeGreaterThan(engine.findLastIndex((order) => order.startsWith("leaveChannel")));
  expect(Toast.show).not.toHaveBeenCalled();
});

test("twenty quick visits end in the last room, with one connection", async () => {
  for (let rid = 1; rid <= 20; rid++) ChatRoomData.enter(rid);
  const last = await live(ChatRoomData.enter(20));
  await vi.waitUntil(() => server.clients.size === 1);
  last.dispose();
  await vi.waitUntil(() => server.clients.size === 0);
  expect(ChatRoomData.instance).toBeUndefined();
});

test("a refused entry is tried four times, then its reason is shown", async () => {
  refusal = "本房间已被关闭";
  ChatRoomData.enter(7);
  await vi.waitUntil(() => !ChatRoomData.instance);
  expect(Toast.show).toHaveBeenCalledExactlyOnceWith("本房间已被关闭");
});

test("a visitor who was banned while disconnected reads so without a flicker, and sees that a further try is under way", async () => {
  const room = await live(ChatRoomData.enter(7));
  const shown: unknown[] = [];
  autorun(() => shown.push(room.loading ? "loading" : room.error), { signal: room.life });
  refusal = "你已被踢出房间，请稍后再来";
  for (const client of server.clients) client.terminate();
  await vi.waitUntil(() => room.error);
  await room.retry();
  await vi.waitUntil(() => room.life.aborted);
  expect(shown).toEqual([undefined, refusal, "loading", refusal]);
});

test("a visitor who enters while the room is locked is asked for its password", async () => {
  held.add("join");
  const room = ChatRoomData.enter(7);
  await vi.waitUntil(() => gates.has("join"));
  held.clear();
  refusal = "请输入房间密码";
  gates.get("join")?.();
  await vi.waitUntil(() => room.needPassword);
  refusal = "";
  void room.setPassword("1234");
  expect(room.loading).toBe(true);
  await live(room);
  expect([room.needPassword, room.loading]).toEqual([false, false]);
});

test("a refresh that changes one seat redraws one seat, and an older refresh none", async () => {
  const room = await live(ChatRoomData.enter(7));
  const drawn: number[] = [];
  for (const one of room.positions) autorun(() => drawn.push(one.name ? one.position : -1));
  drawn.length = 0;
  push(state(2, 0, 0, 0, 9));
  push(state(1, 4, 4, 4, 4));
  for (const [uid, message] of Object.entries({ 9: "只给一个人", all: "到齐了" }))
    push({ ...state(3, 0, 0, 0, 9), _options: { op: "toast", uid, message } });
  await vi.waitUntil(() => vi.mocked(Toast.show).mock.calls.length);
  expect(drawn).toEqual([3]);
  expect(Toast.show).toHaveBeenCalledExactlyOnceWith("到齐了");
});

test("a field that only the first response contains stays known", async () => {
  const room = await live(ChatRoomData.enter(7));
  room.apply({ config: { ...state(2).config, themeSwitchBackground: ["water"] } } as never);
  push(state(3, 0, 5));
  await vi.waitUntil(() => room.isMic);
  expect(room.config?.data.get("themeSwitchBackground")).toEqual(["water"]);
});

test.each([1, 2])("a slow response of version %i adds only what the pushed state of version 2 does not contain", async (old) => {
  const room = await live(ChatRoomData.enter(7));
  held.add("config");
  const answer = room.loadConfig();
  await vi.waitUntil(() => gates.has("config"));
  push(state(2, 0, 5));
  await vi.waitUntil(() => room.isMic);
  latest = { ...state(old), match_config: { match: 1 } };
  gates.get("config")?.();
  expect([await answer, room.isMic, room.config?.version, room.data.get("match_config")]).toEqual([true, true, 2, { match: 1 }]);
});

test("a pushed field without a valid value changes nothing, and hides nothing of a response that is still loading", async () => {
  const facts = (purview: string, id: number) => {
    const lists = { admins: [id], wait: [id], waitForBoss: [id], defends: [id] };
    return { purview, ...lists, match: { status: id }, ju_config: { jid: id } };
  };
  const [old, next] = [facts("createor", 1), facts("admin", 2)];
  latest = { ...state(1, 0, 5), ...old };
  const room = await live(ChatRoomData.enter(7));
  const shown = () => {
    const { purview, admins, wait, waitForBoss, data } = room;
    const { match, defends, ju_config } = Object.fromEntries(data.entries()) as Record<string, unknown>;
    return { purview, admins, wait, waitForBoss, match, defends, ju_config };
  };
  held.add("config");
  const answer = room.loadConfig();
  await vi.waitUntil(() => gates.has("config"));
  push({ config: state(2).config, list: null, ...Object.fromEntries(Object.keys(old).map((name) => [name, null])) });
  await vi.waitUntil(() => room.config?.version === 2);
  expect([shown(), room.isMic]).toEqual([old, true]);
  latest = { ...state(1), ...next };
  gates.get("config")?.();
  await answer;
  expect([shown(), room.isMic]).toEqual([next, false]);
});

test("a user who has proved his identity is not asked again, though the service only leaves the field out", async () => {
  latest = { ...state(1), need_verify: 1 };
  const room = await live(ChatRoomData.enter(7));
  const before = room.data.get("need_verify");
  latest = state(1);
  await room.loadConfig();
  expect([before, room.data.get("need_verify")]).toEqual([1, 0]);
});

test("a caller who loads the room's state gets it, though another caller loads it again meanwhile", async () => {
  const room = await live(ChatRoomData.enter(7));
  expect(await Promise.all([room.loadConfig(), room.loadConfig()])).toEqual([true, true]);
});

test("each message is emitted once, also of several at the same time, and drawings have no id", async () => {
  const room = await live(ChatRoomData.enter(7));
  const heard: unknown[] = [];
  room.events.addPermanentListener("room.message", ({ messageId }) => heard.push(messageId));
  const sent = [4, 4, 5, 0, 0, ...["1344200000000000001", "1344200000000000001", "1344200000000000002"]];
  for (const messageId of sent) room.chat.handleFrame({ content: "晚上好", extra: {}, messageId });
  expect(heard).toEqual([4n, 5n, 0n, 0n, 1344200000000000001n, 1344200000000000002n]);
});

test("a message whose response was lost is not sent again, and one that the room did not accept fails", async () => {
  const room = await live(ChatRoomData.enter(7));
  await room.chat.getHistoryMessages();
  await room.chat.sendMessage("晚上好");
  takesLines = false;
  await expect(room.chat.sendMessage("晚上好")).rejects.toThrow("聊天室连接失败，请重试");
  expect(written).toHaveLength(2);
});

test("a new visitor is welcomed and counted, though the service sends no text for that", async () => {
  const room = await live(ChatRoomData.enter(7));
  const heard: unknown[] = [];
  room.events.addPermanentListener("room.message", ({ type }) => heard.push(type));
  for (const extra of [{ type: "Notify", online: 57 }, undefined]) room.chat.handleFrame({ extra });
  expect([heard, room.online]).toEqual([["notify"], 57]);
});

test("a visit goes on if only a refresh was lost", async () => {
  const room = await live(ChatRoomData.enter(7));
  isReachable = false;
  expect([await room.loadConfig(), room.error, room.config?.name]).toEqual([false, undefined, "小屋"]);
});

test("the voice follows the seat, and a kick-out ends the visit", async () => {
  const room = await live(ChatRoomData.enter(7));
  engine.length = 0;
  push(state(2, 0, 5));
  await vi.waitUntil(() => room.voice.clientRole === 1);
  push(state(3));
  await vi.waitUntil(() => room.voice.clientRole === 2);
  push({ ...state(4, 0, 5), _options: { op: "kickout", uid: 5 } });
  await vi.waitUntil(() => room.life.aborted);
  expect(engine.filter((order) => /Role|mute/.test(order))).toEqual([
    "setClientRole 1",
    "muteLocalAudioStream false",
    "setClientRole 2",
    "muteLocalAudioStream true",
  ]);
  expect(room.positions[1]?.uid).toBe(0);
  expect(said()).toEqual(["大家能听到你说话", "你已被踢出房间"]);
});

test("a user who leaves his seat while the engine refuses his voice only listens", async () => {
  const room = await live(ChatRoomData.enter(7));
  vi.spyOn(console, "warn").mockImplementationOnce(() => {});
  const refusal = vi.fn();
  const order = vi.spyOn(Agora, "setClientRole").mockImplementation(async (role) => {
    if (role !== 1) return "";
    push(state(3));
    await vi.waitUntil(() => !room.isMic);
    refusal();
    throw new Error("The engine is busy");
  });
  push(state(2, 0, 5));
  await vi.waitUntil(() => refusal.mock.calls.length && room.voice.clientRole === 2);
  order.mockRestore();
});

test("a boss who is taken off his seat may thank his host, and no other text replaces that", async () => {
  const room = await live(ChatRoomData.enter(7));
  room.events.addPermanentListener("room.quite.from.boss", (host) => Toast.show(`谢谢${host}`));
  const evening = (version: number, ...uids: number[]) => {
    const { config, list } = state(version, ...uids);
    return { config: { ...config, types: "order" }, list };
  };
  push(evening(2, 9, 0, 0, 0, 0, 0, 0, 0, 5));
  await vi.waitUntil(() => room.voice.isOpen);
  push({ ...evening(3, 9), _options: { op: "leavelMic", uid: 5 } });
  await vi.waitUntil(() => !room.isMic);
  expect(said().slice(1)).toEqual(["你已被下麦", "谢谢9"]);
});

test("without a connection the button changes what the user wants, and he reads when he is heard again", async () => {
  const room = await live(ChatRoomData.enter(7));
  push(state(2, 0, 5));
  await vi.waitUntil(() => room.voice.isOpen);
  await room.voice.toggle();
  tell({ type: "onConnectionInterrupted", message: { tellsReturn: true } });
  const states = [room.voice.state];
  for (let taps = 0; taps < 3; taps++) {
    await room.voice.toggle();
    states.push(room.voice.state);
  }
  expect(states).toEqual(["muted", "unheard", "muted", "unheard"]);
  tell({ type: "onJoinChannelSuccess" });
  expect(said()).toEqual([heard, "网络连接中断，正在重试", unheard, unheard, heard]);
});

test("no microphone opens while the app is in the background", async () => {
  const room = await live(ChatRoomData.enter(7));
  Util.appState = "paused";
  push(state(2, 0, 5));
  await vi.waitUntil(() => room.isMic);
  await room.voice.follow();
  expect([room.voice.clientRole, said()]).toEqual([2, []]);
  Util.appState = "resumed";
  await vi.waitUntil(() => room.voice.isOpen);
  expect(said()).toEqual([heard]);
});

test("a user who has left the room's page before he gets his seat reads that he is heard", async () => {
  const room = await live(ChatRoomData.enter(7));
  registerScreen("/" as never, async () => ({ open: () => ({}), View: () => null }));
  const page = stack.open("/" as never, {} as never);
  vi.spyOn(roomApi, "joinMic").mockImplementationOnce(async () => {
    push(state(2, 0, 5));
    await vi.waitUntil(() => room.voice.isOpen);
    return { success: true } as never;
  });
  await room.voice.sitDown(1);
  page.end();
  expect(said()).toEqual([heard]);
});

test("a visitor who leaves a room before it has accepted him gets no seat there", async () => {
  const room = await live(ChatRoomData.enter(7));
  const joinMic = vi.spyOn(roomApi, "joinMic").mockClear();
  const seat = room.voice.sitDown(1);
  room.dispose();
  await seat;
  expect(joinMic).not.toHaveBeenCalled();
});

test("a host apart from the seats whose microphone fails only listens", async () => {
  const room = await live(ChatRoomData.enter(7));
  const own = { ...state(2), config: { ...state(2).config, uid: 5 } };
  push({ ...own, list: own.list.slice(1) });
  await vi.waitUntil(() => room.hasOwnPlace);
  await room.voice.setRole(1);
  expect([room.voice.state, said()]).toEqual(["heard", []]);
  tell({ type: "onError", message: { code: 1011 } });
  await vi.waitUntil(() => room.voice.clientRole === 2);
  expect(room.voice.state).toBe("muted");
});

const play = observable({ isRunning: false });
registerGame("guess", async () => ({ open: () => play, View: () => null }));

test.each([
  ["sits down as a game begins is heard", false, false],
  ["comes back to his running game opens his microphone himself", true, true],
])("a player who %s", async (_, isPlaying, muted) => {
  const run = (isRunning: boolean) => runInAction(() => Object.assign(play, { isRunning }));
  const table = (version: number, ...uids: number[]) => {
    const { config, list } = state(version, ...uids);
    return { config: { ...config, game: "guess" }, list };
  };
  run(isPlaying);
  const room = await live(ChatRoomData.enter(7));
  push(table(2));
  await vi.waitUntil(() => room.game);
  push(table(3, 0, 5));
  await vi.waitUntil(() => room.isMic);
  run(true); // the game starts before the user's voice role has changed
  await vi.waitUntil(() => room.voice.clientRole === 1);
  expect(room.voice.muted).toBe(muted);
});

test("a user who has watched a game that never began is muted on the seat that he gets when it is removed", async () => {
  runInAction(() => Object.assign(play, { isRunning: false }));
  const room = await live(ChatRoomData.enter(7, { isChosen: true }));
  const { config, list } = state(2);
  push({ config: { ...config, game: "guess" }, list });
  await vi.waitUntil(() => room.game);
  push(state(3, 0, 5));
  await vi.waitUntil(() => room.voice.clientRole === 1);
  expect(room.voice.muted).toBe(true);
});

const voiceOrders = () => engine.filter((order) => /^(setClientRole|muteLocal|joinChannel)/.test(order));

test("a call takes the engine, and the room gets it back with the role and the mute that it had", async () => {
  const room = await live(ChatRoomData.enter(7));
  push(state(2, 0, 5));
  await vi.waitUntil(() => room.voice.clientRole === 1);
  engine.length = 0;
  const call = new AbortController();
  const channel = () => ({ name: "call", token: "k", profile: 0, isLoud: false }) as const;
  new VoiceSession({ life: call.signal, channel, wants: () => true, handleEngineEvent() {}, fail() {} }).join();
  expect(room.voice.joined).toBe(false);
  await vi.waitUntil(() => engine.at(-1) === "muteLocalAudioStream false");
  await room.voice.toggle();
  expect(engine.at(-1)).toBe("muteLocalAudioStream false"); // a command to the engine would now mute the call
  engine.length = 0;
  call.abort();
  await vi.waitUntil(() => room.voice.joined);
  expect(voiceOrders()).toEqual(["muteLocalAudioStream true", "setClientRole 1", "joinChannel", "muteLocalAudioStream true"]);
});

test("a short break of the room's connection leaves the voice alone, and a lost channel is left and joined again", async () => {
  const room = await live(ChatRoomData.enter(7));
  push(state(2, 0, 5));
  await vi.waitUntil(() => room.voice.isOpen);
  engine.length = 0;
  const blink = async () => {
    for (const client of server.clients) client.terminate();
    await vi.waitUntil(() => !room.socket.isIn);
    await vi.waitUntil(() => room.socket.isIn && clock.now - clock.nowAtLeast < 1000);
  };
  await blink();
  expect([voiceOrders(), room.voice.isOpen, said()]).toEqual([[], true, [heard]]);
  tell({ type: "onLeaveChannel" });
  await blink();
  await vi.waitUntil(() => room.voice.isOpen);
  expect(engine.filter((order) => /^(leave|join)/.test(order))).toEqual(["leaveChannel undefined", "joinChannel"]);
});

test("a visitor follows his room to another server", async () => {
  const room = await live(ChatRoomData.enter(7));
  const old = server;
  server = serve();
  old.close();
  for (const client of old.clients) client.terminate();
  await vi.waitUntil(() => server.clients.size > 0 && room.socket.isIn);
});

/** Enters a room, or reconnects to it if `wasIn`. The user has a seat as soon as the room accepts him. */
async function arrive(isChosen: boolean, wasIn: boolean) {
  const room = ChatRoomData.enter(7, { isChosen });
  if (wasIn) {
    await vi.waitUntil(() => room.socket.isIn && clock.now - clock.nowAtLeast < 1000);
    for (const client of server.clients) client.terminate();
  }
  held.add("join");
  await vi.waitUntil(() => gates.has("join"));
  push(state(2, 0, 5));
  await vi.waitUntil(() => room.isMic);
  gates.get("join")?.();
  await vi.waitUntil(() => room.voice.clientRole === 1 && room.socket.isIn);
  return live(room);
}

test.each([
  ["a tap on a room of friends opens the microphone", true, false, [], false],
  ["a link to a room of friends does not open the microphone", false, false, [], true],
  ["a seat that waited for the user does not open the microphone", true, false, [0, 5], true],
  ["a seat given to a disconnected user does not open the microphone", true, true, [], true],
])("%s", async (_, isChosen, wasIn, seats, muted) => {
  before = seats;
  const room = await arrive(isChosen, wasIn);
  expect(room.voice.muted).toBe(muted);
  push(state(3));
  await vi.waitUntil(() => room.voice.clientRole === 2);
  push(state(4, 0, 5));
  await vi.waitUntil(() => room.voice.clientRole === 1);
  expect(room.voice.muted).toBe(false);
});

test("a user reads that he is heard though the response for his seat was lost, and that he lost his seat or was silenced while disconnected", async () => {
  const room = await live(ChatRoomData.enter(7));
  vi.spyOn(roomApi, "joinMic").mockImplementationOnce(async () => {
    push(state(2, 0, 5));
    await vi.waitUntil(() => room.voice.isOpen);
    return undefined;
  });
  await room.voice.sitDown(1);
  expect(said()).toEqual([heard]);
  const { config, list } = state(3, 0, 5);
  const silenced = { config, list: list.map((seat) => ({ ...seat, forbidden: 1 })) };
  for (latest of [silenced, state(4)]) {
    const before = said().length;
    for (const client of server.clients) client.terminate();
    await vi.waitUntil(() => said().length > before);
  }
  expect([said(), room.voice.clientRole]).toEqual([[heard, "你已被禁麦", "你已被下麦"], 2]);
});

test.each([
  ["his right to speak", { forbidden: 1 }, "你已被禁麦"],
  ["his seat", { uid: 0 }, "你已被下麦"],
])(
  "a user who loses %s while the room's connection is down is muted as soon as his phone knows, and reads it once",
  async (_, change, text) => {
    const room = await live(ChatRoomData.enter(7));
    push(state(2, 0, 5));
    await vi.waitUntil(() => room.voice.isOpen);
    held.add("join");
    for (const client of server.clients) client.terminate();
    await vi.waitUntil(() => gates.has("join"));
    const { config, list } = state(3, 0, 5);
    latest = { config, list: list.map((seat) => ({ ...seat, ...change })) };
    await room.loadConfig();
    expect([room.socket.isIn, room.voice.isOpen]).toEqual([false, false]);
    gates.get("join")?.();
    await vi.waitUntil(() => room.socket.isIn);
    await room.loadConfig();
    expect([room.voice.isOpen, said()]).toEqual([false, [heard, text]]);
  },
);

test("a user who leaves his seat is muted before the room has responded", async () => {
  const room = await live(ChatRoomData.enter(7));
  push(state(2, 0, 5));
  await vi.waitUntil(() => room.voice.isOpen);
  const leave = vi.spyOn(roomApi, "leavelMic").mockImplementationOnce(async () => void expect(room.voice.isOpen).toBe(false));
  await leaveSeat(room);
  expect(leave).toHaveBeenCalledOnce();
});

test("a voice engine that fails to join is asked again, and a user who sits down meanwhile reads that nobody hears him", async () => {
  vi.spyOn(console, "warn").mockImplementationOnce(() => {});
  const order = vi.spyOn(Agora, "joinChannel").mockRejectedValueOnce(new Error("No code"));
  const room = ChatRoomData.enter(7);
  await vi.waitUntil(() => room.voice.isShut);
  push(state(2, 0, 5));
  await vi.waitUntil(() => room.voice.clientRole === 1);
  expect(room.voice.isOpen).toBe(false);
  await vi.waitUntil(() => vi.mocked(Toast.show).mock.calls.length === 2);
  await vi.waitUntil(() => room.voice.isOpen);
  expect(said()).toEqual(["语音连接失败", "语音还没有连上，别人听不到你", "大家能听到你说话"]);
  order.mockRestore();
});

test.each([
  ["the voice connection is lost", "onConnectionInterrupted", "网络连接中断，正在重试", "onJoinChannelSuccess"],
  ["the phone withholds the sound", "onMicrophoneWithheld", "麦克风暂时不可用，别人听不到你", "onMicrophoneWithheld"],
])("a speaker sees and reads that nobody hears him: %s", async (_, type, text, end) => {
  const room = await live(ChatRoomData.enter(7));
  push(state(2, 0, 5));
  await vi.waitUntil(() => room.voice.isOpen);
  tell({ type, message: { isWithheld: true, tellsReturn: true } });
  expect(room.voice.state).toBe("unheard");
  tell({ type: end, message: { isWithheld: false } });
  expect(room.voice.state).toBe("heard");
  expect(said()).toEqual([heard, text, heard]);
});

test("a speaker who records a voice message is shown as unheard, without a notice", async () => {
  const room = await live(ChatRoomData.enter(7));
  push(state(2, 0, 5));
  await vi.waitUntil(() => room.voice.isOpen);
  const recording = new AbortController();
  recordings.begin(recording.signal);
  expect(room.voice.state).toBe("unheard");
  recording.abort();
  expect([room.voice.state, said()]).toEqual(["heard", [heard]]);
});

const breaks = (line: WebSocket) => line.terminate();
const tells = (line: WebSocket) => line.send(encode(Math.floor(serviceTime() / 1000)));
const tellsLate = (line: WebSocket) => {
  line.send(encode(Math.floor(realTime() / 1000))); // sent before the phone fell asleep
  tells(line);
};
const later = () => realTime() + 8 * 3_600_000;
test.each([
  ["breaks", breaks],
  ["outlives it", tells],
  ["outlives it, and brings an old response first", tellsLate],
])(
  "a night's sleep ends the visit, however short it was for the page, and a clock put forward does not: the connection %s",
  async (_, wake) => {
    const room = await live(ChatRoomData.enter(7));
    const phone = vi.spyOn(Date, "now").mockImplementation(later);
    const joined = tokens;
    server.clients.forEach(wake);
    if (wake === breaks) await vi.waitUntil(() => tokens > joined);
    await vi.waitUntil(() => room.socket.isIn && clock.now - clock.nowAtLeast < 1000);
    expect(room.life.aborted).toBe(false);
    phone.mockImplementation(() => later() + 8 * 3_600_000);
    serviceTime = later;
    server.clients.forEach(wake);
    await vi.waitUntil(() => room.life.aborted);
    phone.mockRestore();
    serviceTime = realTime;
    expect(tokens).toBe(joined + Number(wake === breaks));
    expect(Toast.show).toHaveBeenCalledExactlyOnceWith("长时间未链接，你已掉线");
  },
);

test("a countdown goes on when the phone's clock is put forward and back", async () => {
  const room = await live(ChatRoomData.enter(7));
  const end = clock.unix + 3600;
  const phone = vi.spyOn(Date, "now").mockImplementation(later);
  expect(room.socket.secondsUntil(end)).toBeGreaterThan(3000);
  phone.mockRestore();
  expect(room.socket.secondsUntil(end)).toBeGreaterThan(3000);
});

test("a visitor who enters a room right after his phone woke stays there", async () => {
  (await live(ChatRoomData.enter(7))).dispose();
  serviceTime = later;
  const phone = vi.spyOn(Date, "now").mockImplementation(later);
  const room = ChatRoomData.enter(7);
  await vi.waitUntil(() => room.voice.joined || room.life.aborted);
  expect([room.life.aborted, clock.now - clock.nowAtLeast < 1000]).toEqual([false, true]);
  phone.mockRestore();
  serviceTime = realTime;
});

const minute = 60_000;
const taken = { success: true };
test.each([
  ["is led back onto his seat, and muted there", 5 * minute, 0, [[7, 1]], "开麦后大家才能听到你", taken],
  ["is muted there also when the response gets lost", 5 * minute, 0, [[7, 1]], "开麦后大家才能听到你", undefined],
  ["finds another user on his seat", 5 * minute, 9, [], "你已被下麦", taken],
  ["stays outside after too long", 20 * minute, 0, [], "长时间未链接，你已掉线", taken],
])("a user who was away to pay while his phone cut the connection %s", async (_, away, next, asked, text, answer) => {
  const room = await live(ChatRoomData.enter(7));
  push(state(2, 0, 5));
  await vi.waitUntil(() => room.voice.isOpen);
  let pushed: unknown;
  const joinMic = vi
    .spyOn(roomApi, "joinMic")
    .mockClear()
    .mockImplementation(async () => {
      const seated = state(4, 0, 5);
      latest = seated;
      pushed = sleep(answer ? 0 : 100).then(() => push(seated));
      return answer as never;
    });
  let end = () => {};
  void paymentAppVisit.showWhile(() => new Promise<void>((done) => (end = done)));
  Util.appState = "paused";
  latest = state(3, 0, next);
  serviceTime = () => realTime() + away;
  const phone = vi.spyOn(Date, "now").mockImplementation(serviceTime);
  for (const client of server.clients) client.terminate();
  Util.appState = "resumed";
  await vi.waitUntil(() => said().length > 1);
  phone.mockRestore();
  serviceTime = realTime;
  end();
  expect(joinMic.mock.calls.map(([rid, position]) => [rid, position])).toEqual(asked);
  expect([said().slice(1), room.voice.isOpen]).toEqual([[text], false]);
  await pushed; // a late push would seat the user in the next case
  joinMic.mockRestore();
});
