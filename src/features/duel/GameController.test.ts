/*
 * Tests when an offered game opens a lobby, and how responses to invitations are saved and shown.
 * Events go through the real `eventCenter` to the controller, and the results are read from the
 * page stack, the mocked socket and the dialogs. The controller is started once for the whole
 * file, so the tests share its listeners and state, and `beforeEach` resets what would disturb the
 * next one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { Push, PushName } from "../../../wire/pushes";
import { clock } from "../../base/clock";
import { eventCenter } from "../../base/events";
import { Config } from "../../base/phone/Config";
import { Util } from "../../base/phone/Util";
import { XhrError } from "../../base/requests/XhrError";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../kit/dialogs/Toast";
import { Im } from "../../link/im/Im";
import { saveMessageAnswer } from "../../link/im/saveMessageAnswer";
import { VoiceSession } from "../../link/VoiceSession";
import { VqWebSocket } from "../../link/VqWebSocket";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { joinLobby } from "./duelApi";
import { GameController, type LobbyInvitation } from "./GameController";
import { runningGame } from "./runningGame";

vi.mock("../../link/im/saveMessageAnswer", () => ({ saveMessageAnswer: vi.fn() }));
vi.mock("./duelApi", () => ({ joinLobby: vi.fn() }));
/**
 * `vi.mock` is moved above the other code, so the object its factory uses must be hoisted as well.
 * Tests change `joined` on this shared object.
 */
const voice = vi.hoisted(() => ({ joined: false }));
vi.mock("../room/session", () => ({ ChatRoomData: { instance: { voice } } }));

/**
 * Returns a promise, because the controller calls `catch` on the result.
 */
const send = vi.fn(async () => ({ name: "ok" }));
const line = { send };
vi.spyOn(VqWebSocket, "instance", "get").mockReturnValue(line as never);
const told = () => send.mock.calls.map(([op]: string[]) => op);

await Config.init();
GameController.init();

for (const name of ["/", "/game"] as const) registerScreen(name as "/game", async () => ({ open: () => ({}), View: () => null }));
// Gives `popUntil` a page to return to. `lobbies` skips this first entry.
stack.push("/" as never, {} as never);
const push = vi.spyOn(stack, "push");
const lobbies = () => stack.entries.slice(1).map(({ args }) => args as LobbyInvitation);

/** Waits for the room's code, which is imported to see whether the user is in a room. */
const settled = () => vi.dynamicImportSettled();

const receive = async (name: PushName, data: object = { gid: 4, to: 7, token: "k" }) => {
  eventCenter.emit("Websocket.Event.Message", { name, data } as Push);
  await settled();
};

beforeEach(() => {
  stack.popUntil("/" as never);
  push.mockClear();
  voice.joined = false;
  runningGame.isOver = false;
  Util.appState = "resumed";
  // Comes after the change of `appState`, which can itself make the controller send a message.
  send.mockClear();
});

test("two offers at once open one lobby", async () => {
  // Not awaited, so both offers pass the first check before either has opened a lobby. The check
  // after the import of the room's code stops the second.
  eventCenter.emit("Websocket.Event.Message", { name: "game.wait", data: {} } as Push);
  await receive("game.wait");
  await receive("game.invite.response");
  expect(push).toHaveBeenCalledOnce();
});

test("an offered game opens no lobby while the user is in a room's voice channel, unless he agreed to play", async () => {
  voice.joined = true;
  await receive("game.wait");
  expect(push).not.toHaveBeenCalled();
  await receive("game.invite.response", { gid: 4, to: 7, isActive: 1, token: "k" });
  expect(lobbies()).toMatchObject([{ isInvite: true, isActive: true, to: 7 }]);
});

test("a game that is over gives way to the next one that both agreed to", async () => {
  await receive("game.invite.response");
  await receive("game.invite.response");
  runningGame.end();
  // The finished game's lobby is still on the stack, which is enough to block a match by the
  // service. An invitation also looks at `isOver` and replaces that lobby.
  await receive("game.wait");
  expect(push).toHaveBeenCalledOnce();
  await receive("game.invite.response", { gid: 2 });
  expect(lobbies()).toMatchObject([{ gid: 2 }]);
});

const call = () => {
  const page = new AbortController();
  VoiceSession.call(page.signal);
  return () => page.abort();
};
const lookAway = () => {
  Util.appState = "paused";
  return () => void (Util.appState = "resumed");
};

test.each([
  ["talks on the phone", call],
  ["has the app in the background", lookAway],
])("no lobby opens while the user %s: he is asked once afterwards, unless his friend has left", async (_, begin) => {
  const ask = vi.spyOn(ConfirmDialog, "show").mockReset().mockResolvedValue(true);
  // Delivers the news during the interruption, checks that nothing opened or asked meanwhile, then
  // ends it.
  const miss = async (...news: PushName[]) => {
    const end = begin();
    for (const name of news) await receive(name);
    expect([push.mock.calls.length, ask.mock.calls.length]).toEqual([0, 0]);
    end();
    await settled();
  };
  // The friend's logout withdraws the invitation, and a missed `game.wait` is not offered later.
  await miss("game.wait", "game.invite.response", "game.logout");
  expect(ask).not.toHaveBeenCalled();
  expect(told()).toEqual(["GamePause", "GameResume"]);
  await miss("game.invite.response", "game.invite.response");
  expect(ask).toHaveBeenCalledOnce();
  expect(lobbies()).toMatchObject([{ isInvite: true, to: 7 }]);
});

test("a game that ran when the app was reloaded opens again on the next connection, unless it is over", async () => {
  const game: LobbyInvitation = { gid: 4, to: 7, token: "k", name: "五子棋", isActive: true, isInvite: true };
  const openLine = async () => {
    eventCenter.emit("Websocket.Event.Connect", "Open");
    await settled();
    return lobbies().length;
  };
  runningGame.keep(game, new AbortController().signal);
  // A lost connection leaves the outcome unknown, so the game is kept for the next attempt. Status
  // 4 then opens it.
  vi.mocked(joinLobby).mockRejectedValueOnce(new XhrError("Conn"));
  expect(await openLine()).toBe(0);
  vi.mocked(joinLobby).mockResolvedValueOnce({ status: 4 } as never);
  expect(await openLine()).toBe(1);
  expect(lobbies()).toEqual([game]);

  stack.popUntil("/" as never);
  vi.mocked(joinLobby)
    .mockClear()
    .mockResolvedValueOnce({ status: 1 } as never);
  // Status 1 makes the controller forget the game, so the second connection sends no request.
  expect([await openLine(), await openLine()]).toEqual([0, 0]);
  expect(joinLobby).toHaveBeenCalledOnce();
});

test("a response is saved in the invitation's message while its chat is closed", async () => {
  vi.spyOn(Im, "getMessage").mockResolvedValue({ extra: '{"type":"game","rid":"d1"}' } as never);
  const answered = (extra: string, objectName = "RC:InfoNtf") =>
    eventCenter.emit("im.message.received", { messageId: 9, left: 0, message: { objectName, content: { extra } } });
  GameController.saveMessageId("d1", 3);
  // Neither broken JSON nor a message of another kind may change the state, which stays 0.
  answered("{");
  answered('{"type":"game.response","rid":"d1","value":3}', "RC:TxtMsg");
  expect(GameController.getGameState("d1")).toBe(0);
  answered('{"type":"game.response","rid":"d1","value":3}');
  await vi.waitFor(() => expect(saveMessageAnswer).toHaveBeenCalledExactlyOnceWith(3, { type: "game", rid: "d1", state: 3 }));
  expect(GameController.getGameState("d1")).toBe(3);
});

test("a refusal is shown as a toast outside of the chat, unless it is old", async () => {
  vi.spyOn(Im, "getMessage").mockResolvedValue({ extra: "" } as never);
  const refuse = (content: string, sentTime: number) => {
    const extra = '{"type":"game.response","rid":"d2","value":2}';
    const message = { objectName: "RC:InfoNtf", content: { content, extra }, sentTime };
    eventCenter.emit("im.message.received", { messageId: 9, left: 0, message });
  };
  // By the phone's own clock the first refusal would be 3,600,000 ms old, beyond the limit of
  // 120,000. By `clock` its age is about 0, so it is shown, while the one from a day before leaves
  // the toast's text as it was.
  const now = Date.now() - 3_600_000; // this phone's clock is fast
  clock.tell(now);
  refuse("北岛 拒绝了游戏邀请", now);
  refuse("昨天的", now - 86_400_000);
  expect(Toast.text).toBe("北岛 拒绝了游戏邀请");
});
