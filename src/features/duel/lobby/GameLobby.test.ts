/*
 * Runs a real `GameLobby` on the real page stack, while the requests, the socket and the voice
 * engine are fakes. A test opens the lobby, emits the service's messages through `eventCenter`,
 * and compares the lobby's state, the toasts and the commands sent. Timers are fake, so `open` and
 * `receive` advance them by 0 ms to let pending promises settle. `entry`, `held`, `orders` and the
 * stack are shared by the tests, so each test has to leave the stack as it found it.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Push, PushName } from "../../../../wire/pushes";
import { eventCenter } from "../../../base/events";
import { registerManager } from "../../../base/managers";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { registerNative } from "../../../device/channel";
import { Toast } from "../../../kit/dialogs/Toast";
import { VqWebSocket } from "../../../link/VqWebSocket";
import { type Entry, registerScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { joinLobby, loadPlayers } from "../duelApi";
import type { LobbyInvitation } from "../GameController";
import { GameLobby } from "./GameLobby";

// `enterGame` never settles, so a lobby that reaches `runs` gets no package to install.
vi.mock("../duelApi", () => ({ joinLobby: vi.fn(), loadPlayers: vi.fn(), enterGame: () => new Promise(() => {}) }));

const orders: string[] = [];
/** Holds the engine back at this command until `go` is called. */
let held: { order: string; go(): void } | undefined;
const engine = async (order: string) => {
  orders.push(order);
  // Replaces the empty `go` of the test with the function that releases this command, so `go` has
  // an effect only once the engine has got here.
  if (held?.order === order) await new Promise<void>((go) => held && (held.go = go));
  return "0";
};
// Answers to any method name, so the commands need no list and each one ends up in `orders`.
registerNative("agora", { methods: new Proxy({}, { get: (_, order: string) => () => engine(order) }) });
registerNative("agora.message", { methods: {}, listen: () => {} });

const [me, other, next] = [5, 7, 8];
const send = vi.fn<VqWebSocket["send"]>();
vi.spyOn(VqWebSocket, "instance", "get").mockReturnValue({ send } as never);
/**
 * Leaves out the reports about microphones, which are sent alongside the lobby's own commands and
 * would blur their order.
 */
const sent = () => send.mock.calls.map(([op]) => op).filter((op) => op !== "gameAudio");
const player = (uid: number) => ({ uid, name: `${uid}` }) as never;

const page = (open: (entry: Entry<never>) => unknown) => async () => ({ open, View: () => null });
registerScreen("/game", page((entry) => new GameLobby(entry)) as never);
for (const name of ["/", "/phone"]) registerScreen(name as "/game", page(() => ({})) as never);
// Has to be a sheet: the lobby closes what lies over it only up to the first full page.
registerScreen("/gifts" as "/game", page(() => ({})) as never, { kind: "sheet" });
stack.push("/" as "/game", {} as never);
await Config.init();

let entry: Entry;
async function open(args: Partial<LobbyInvitation> = {}) {
  // By default the user is the paying player without a partner. When a partner leaves, such a
  // lobby seeks the next one instead of closing.
  entry = stack.open("/game", { gid: 4, to: 0, token: "k", name: "", isActive: true, isInvite: false, ...args }) as never;
  await vi.advanceTimersByTimeAsync(0);
  return (entry.content as unknown as { model: GameLobby }).model;
}
async function receive(name: PushName, data: object) {
  eventCenter.emit("Websocket.Event.Message", { name, data } as Push);
  await vi.advanceTimersByTimeAsync(0);
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(Session, "uid", "get").mockReturnValue(me);
  vi.spyOn(Toast, "show").mockReset();
  send.mockReset().mockResolvedValue({ name: "ok" });
  held = undefined;
  orders.length = 0;
  // Status 0 is `seeking`. The lobby ignores a logout or timeout whose `rid` is not this `r`.
  const reply = { status: 0, name: "", voiceToken: "v", me: player(me), to: undefined, rid: "r", gid: 4, token: "t" };
  vi.mocked(joinLobby).mockResolvedValue({ ...reply, timeout: 5, isCalling: false });
  vi.mocked(loadPlayers).mockImplementation(async (uid) => ({ me: player(me), to: player(uid) }));
});
afterEach(() => {
  entry.end();
  vi.useRealTimers();
});

test("a card that is loaded after both have begun does not end the game", async () => {
  const lobby = await open();
  let answer = () => {};
  // Holds the card back until `answer` is called, so that `game.sync` can overtake it.
  vi.mocked(loadPlayers).mockReturnValue(new Promise((done) => (answer = () => done({ me: player(me), to: player(other) }))));
  await receive("game.match", { uids: [me, other] });
  await receive("game.sync", { uids: [other, me] });
  answer();
  // Longer than the 6.5 seconds a partner gets to begin, so a timer wrongly started by the late
  // card would show up as a `gameTimeout`.
  await vi.advanceTimersByTimeAsync(10_000);
  expect([lobby.status, lobby.to?.uid, lobby.page !== undefined]).toEqual(["runs", other, true]);
  entry.end();
  // The one logout is sent when the game starts, with `complete: 1`. Ending a lobby that runs a
  // game sends no other.
  expect(sent()).toEqual(["gameLogin", "gameLogout"]);
  expect(send).toHaveBeenCalledWith("gameLogout", { complete: 1, active: 0 });
});

test("the card of a partner who has left meanwhile is not shown", async () => {
  const lobby = await open();
  let answer = () => {};
  // Only the first card is held back; the later match falls back to the mock that answers at once.
  vi.mocked(loadPlayers).mockReturnValueOnce(new Promise((done) => (answer = () => done({ me: player(me), to: player(other) }))));
  await receive("game.match", { uids: [me, other] });
  // Going back to seeking raises the count of partner changes, so the late card no longer belongs
  // to the current partner and is dropped.
  await receive("game.logout", { rid: "r", uids: [] });
  answer();
  await vi.advanceTimersByTimeAsync(0);
  expect([lobby.status, lobby.to, lobby.partner]).toEqual(["seeking", undefined, 0]);
  await receive("game.match", { uids: [next, me] });
  expect([lobby.status, lobby.to?.uid]).toEqual(["met", next]);
});

// Each row gives the changed invitation, the message, its data and the expected toast. A match of
// two others closes the lobby silently, while a `game.sync` of two others says that the game was
// given up.
test.each<[string, Partial<LobbyInvitation>, PushName, object, string | undefined]>([
  [
    "the partner gives up a game that he paid for",
    { isActive: false },
    "game.logout",
    { rid: "r", uids: [] },
    "对方放弃了本次游戏",
  ],
  ["the partner gives up an invitation", { isInvite: true }, "game.logout", { rid: "r", uids: [] }, "对方放弃了本次游戏"],
  ["two others begin", {}, "game.sync", { uids: [7, 8] }, "对方放弃了本次游戏"],
  ["two others are matched", {}, "game.match", { uids: [7, 8] }, undefined],
  ["the user was too late", { isActive: false }, "game.timeout", { rid: "r", uid: me, uids: [] }, "5秒未开始，已自动退出"],
])("%s: the lobby closes, with at most one toast", async (_, args, name, data, text) => {
  await open(args);
  await receive(name, data);
  expect(entry.ended).toBe(true);
  // Leaves out the toast about the opened microphone, which has nothing to do with the reason for
  // closing.
  expect(
    vi
      .mocked(Toast.show)
      .mock.calls.map(([text]) => text)
      .filter((text) => text !== "已经开启语音"),
  ).toEqual(text ? [text] : []);
  expect(sent()).toEqual(["gameLogin", "gameLogout"]);
});

test("a player who lost his connection has left the lobby, and his next connection tells the service", async () => {
  await open();
  await receive("game.match", { uids: [me, other] });
  // Used up by the `gameLogout` that closing the lobby sends. That failure makes `logOut` wait for
  // the next open connection.
  send.mockRejectedValueOnce(new Error("No line"));
  eventCenter.emit("Websocket.Event.Connect", "Closed");
  await vi.advanceTimersByTimeAsync(0);
  expect(entry.ended).toBe(true);
  // `Connecting` is ignored, the first `Open` repeats the logout and ends the waiting, and the
  // second `Open` must send nothing more.
  for (const status of ["Connecting", "Open", "Open"] as const) eventCenter.emit("Websocket.Event.Connect", status);
  expect(sent()).toEqual(["gameLogin", "gameLogout", "gameLogout"]);
});

test("a logout that could not be sent does not go out over another account's connection", async () => {
  await open();
  send.mockRejectedValueOnce(new Error("No line"));
  eventCenter.emit("Websocket.Event.Connect", "Closed");
  await vi.advanceTimersByTimeAsync(0);
  // `logOut` has remembered the uid 5. The session now belongs to 7, so the new connection ends
  // the waiting without a message.
  vi.spyOn(Session, "uid", "get").mockReturnValue(other);
  eventCenter.emit("Websocket.Event.Connect", "Open");
  expect(sent()).toEqual(["gameLogin", "gameLogout"]);
});

test("the paying player reports a partner who does not begin in time, and waits for the next one", async () => {
  const lobby = await open();
  await receive("game.match", { uids: [me, other] });
  // The wait is (5 + 1.5) * 1000 = 6500 ms: nothing has been sent at 6400, and the report is out
  // at 6600.
  await vi.advanceTimersByTimeAsync(6400);
  expect(sent()).toEqual(["gameLogin"]);
  await vi.advanceTimersByTimeAsync(200);
  expect(sent()).toEqual(["gameLogin", "gameTimeout"]);
  // The `rid` of another lobby must change nothing. The same message with `r` sends the user back
  // to seeking, with a new login.
  await receive("game.timeout", { rid: "another", uid: other, uids: [] });
  expect(lobby.status).toBe("met");
  await receive("game.timeout", { rid: "r", uid: other, uids: [] });
  expect([lobby.status, sent().at(-1)]).toEqual(["seeking", "gameLogin"]);
});

test("a gift is given once for each partner, and a start that was refused or got no response can be tried again", async () => {
  const lobby = await open();
  const showPrivateGiftPanel = vi.fn(async () => true);
  registerManager("gift", { showPrivateGiftPanel });
  await lobby.begin();
  expect(Toast.show).toHaveBeenLastCalledWith("对方已离开，无法加入");
  await receive("game.match", { uids: [me, other] });
  // A refusal is a reply whose name is not `ok`, and its `msg` is shown. The gift stays paid for
  // this partner, so later taps skip the sheet.
  send.mockResolvedValueOnce({ name: "error", msg: "再等等" });
  await lobby.begin();
  expect([lobby.isJoining, vi.mocked(Toast.show).mock.lastCall?.[0]]).toEqual([false, "再等等"]);
  send.mockImplementation(() => new Promise(() => {}));
  void lobby.begin();
  void lobby.begin();
  await vi.advanceTimersByTimeAsync(0);
  expect(lobby.isJoining).toBe(true);
  expect(showPrivateGiftPanel).toHaveBeenCalledExactlyOnceWith({ uid: other });
  // One refused start and two without a response. A tap while `isJoining` is set still sends the
  // command again.
  expect(sent().filter((op) => op === "gameJoin")).toHaveLength(3);
});

test("a second tap while a gift is chosen opens no second sheet", async () => {
  const lobby = await open();
  const showPrivateGiftPanel = vi.fn(() => new Promise<undefined>(() => {}));
  registerManager("gift", { showPrivateGiftPanel });
  await receive("game.match", { uids: [me, other] });
  void lobby.begin();
  // Has to return although the first sheet never settles. The partner is still unpaid then, so
  // `begin` stops before `gameJoin`.
  await lobby.begin();
  expect([showPrivateGiftPanel.mock.calls.length, sent().includes("gameJoin")]).toEqual([1, false]);
});

test("a partner who leaves while his gift is chosen does not get it", async () => {
  const lobby = await open();
  // Opens a real sheet on the stack, so that the lobby can close it when the partner leaves. The
  // promise then settles without `true`, and nothing counts as paid.
  registerManager("gift", { showPrivateGiftPanel: () => stack.push("/gifts" as "/game", {} as never) });
  await receive("game.match", { uids: [me, other] });
  const begun = lobby.begin();
  await receive("game.logout", { rid: "r", uids: [] });
  await begun;
  expect([lobby.status, lobby.isJoining, vi.mocked(Toast.show).mock.lastCall?.[0]]).toEqual([
    "seeking",
    false,
    "对方已离开，无法加入",
  ]);
  expect(sent()).not.toContain("gameJoin");
});

test("a lobby closes with its gift sheet, but not a call that the user has taken meanwhile", async () => {
  await open({ isInvite: true });
  // Over the lobby lie a sheet and then a page. Only what is below the page closes, together with
  // the lobby itself.
  for (const name of ["/gifts", "/phone"]) stack.push(name as "/game", {} as never);
  await receive("game.logout", { rid: "r", uids: [] });
  expect(stack.entries.map(({ name }) => name)).toEqual(["/", "/phone"]);
  // The stack is shared, so the call's page has to go before the next test.
  stack.popUntil("/" as "/game");
});

test.each(["startEngineWithAppId", "joinChannel"])(
  "a lobby that closes while the engine is at %s leaves no microphone open",
  async (order) => {
    // Set before the lobby opens, because the engine's commands begin soon after.
    held = { order, go() {} };
    const lobby = await open();
    await vi.advanceTimersByTimeAsync(10);
    entry.end();
    held.go();
    await vi.advanceTimersByTimeAsync(10);
    // The held command finishes only after the lobby has ended, and the engine must still leave
    // the channel and be destroyed, in this order.
    expect(orders.slice(-2)).toEqual(["leaveChannel", "destroy"]);
    expect(lobby.audio.currentState).toBe(0);
  },
);
