import { beforeEach, expect, test, vi } from "vitest";
import type { Push, PushName } from "../../../wire/pushes";
import { eventCenter } from "../../base/events";
import { Util } from "../../base/phone/Util";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../kit/dialogs/Toast";
import { Im } from "../../link/im/Im";
import { keepAnswer } from "../../link/im/keepAnswer";
import { VoiceSession } from "../../link/VoiceSession";
import { VqWebSocket } from "../../link/VqWebSocket";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { type Game, GameController } from "./GameController";

vi.mock("../../link/im/keepAnswer", () => ({ keepAnswer: vi.fn() }));
const voice = vi.hoisted(() => ({ joined: false }));
vi.mock("../room/session", () => ({ ChatRoomData: { instance: { voice } } }));

const send = vi.fn(async () => ({ name: "ok" }));
const line = { send, unix: 0 };
vi.spyOn(VqWebSocket, "instance", "get").mockReturnValue(line as never);
const told = () => send.mock.calls.map(([op]: string[]) => op);

GameController.init();

for (const name of ["/", "/game"] as const) screen(name as "/game", async () => ({ open: () => ({}), View: () => null }));
stack.push("/" as never, {} as never);
const push = vi.spyOn(stack, "push");
const lobbies = () => stack.entries.slice(1).map(({ args }) => args as Game);

const hear = async (name: PushName, data: object = { gid: 4, to: 7, token: "k" }) => {
  eventCenter.emit("Websocket.Event.Message", { name, data } as Push);
  await new Promise((done) => setTimeout(done, 5));
};

beforeEach(() => {
  stack.popUntil("/" as never);
  push.mockClear();
  voice.joined = false;
  Util.appState = "resumed";
  send.mockClear();
});

test("two who ask at once open one lobby", async () => {
  eventCenter.emit("Websocket.Event.Message", { name: "game.wait", data: {} } as Push);
  await hear("game.wait");
  await hear("game.invite.response");
  expect(push).toHaveBeenCalledOnce();
});

test("nobody is called out of a room in which he talks, or back to the phone, unless he agreed to play", async () => {
  voice.joined = true;
  await hear("game.wait");
  expect(push).not.toHaveBeenCalled();
  await hear("game.invite.response", { gid: 4, to: 7, isActive: 1, token: "k" });
  expect(lobbies()).toMatchObject([{ isInvite: true, isActive: true, to: 7 }]);
  stack.popUntil("/" as never);
  Util.appState = "paused";
  await hear("game.invite.response");
  expect(push).toHaveBeenCalledOnce();
});

test("a game that has ended makes room for the next one that both want", async () => {
  await hear("game.invite.response");
  await hear("game.invite.response");
  await hear("game.end");
  await hear("game.wait");
  expect(push).toHaveBeenCalledOnce();
  await hear("game.invite.response", { gid: 2 });
  expect(lobbies()).toMatchObject([{ gid: 2 }]);
});

test("no lobby ends a call: who agreed to play is asked once after it, unless the other one has left meanwhile", async () => {
  const ask = vi.spyOn(ConfirmDialog, "show").mockResolvedValue(true);
  const call = async (...news: PushName[]) => {
    const page = new AbortController();
    VoiceSession.call(page.signal);
    for (const name of news) await hear(name);
    expect([push.mock.calls.length, ask.mock.calls.length]).toEqual([0, 0]);
    page.abort();
    await new Promise((done) => setTimeout(done, 5));
  };
  await call("game.wait", "game.invite.response", "game.logout");
  expect(ask).not.toHaveBeenCalled();
  expect(told()).toEqual(["GamePause", "GameResume"]);
  await call("game.invite.response", "game.invite.response");
  expect(ask).toHaveBeenCalledOnce();
  expect(lobbies()).toMatchObject([{ isInvite: true, to: 7 }]);
});

test("an answer is written into the invitation, also while its chat is closed", async () => {
  vi.spyOn(Im, "getMessage").mockResolvedValue({ extra: '{"type":"game","rid":"d1"}' } as never);
  const answered = (extra: string, objectName = "RC:InfoNtf") =>
    eventCenter.emit("im.message.received", { messageId: 9, left: 0, message: { objectName, content: { extra } } });
  GameController.saveMessageId("d1", 3);
  answered("{");
  answered('{"type":"game.response","rid":"d1","value":3}', "RC:TxtMsg");
  expect(GameController.getGameState("d1")).toBe(0);
  answered('{"type":"game.response","rid":"d1","value":3}');
  await vi.waitFor(() => expect(keepAnswer).toHaveBeenCalledExactlyOnceWith(3, { type: "game", rid: "d1", state: 3 }));
  expect(GameController.getGameState("d1")).toBe(3);
});

test("who waits for another game reads that it was refused, but not of an old refusal", async () => {
  vi.spyOn(Im, "getMessage").mockResolvedValue({ extra: "" } as never);
  const refuse = (content: string, sentTime: number) => {
    const extra = '{"type":"game.response","rid":"d2","value":2}';
    const message = { objectName: "RC:InfoNtf", content: { content, extra }, sentTime };
    eventCenter.emit("im.message.received", { messageId: 9, left: 0, message });
  };
  const now = Date.now() - 3_600_000; // this phone's clock is fast
  line.unix = now / 1000;
  refuse("北岛 拒绝了游戏邀请", now);
  refuse("昨天的", now - 86_400_000);
  expect(Toast.text).toBe("北岛 拒绝了游戏邀请");
});
