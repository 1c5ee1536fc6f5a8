/*
 * Tests the search for players against a faked service, from the request functions up to the model
 * behind the page. `fetch` records each path in `asked` and holds its response in `answers`, and
 * `push` plays the messages of the socket. Each test can therefore choose in which order
 * responses, pushes and reconnects arrive. Rooms that would open are collected in `opened`.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { Push, PushName } from "../../../wire/pushes";
import { clock } from "../../base/clock";
import { eventCenter } from "../../base/events";
import { registerManager } from "../../base/managers";
import { Config } from "../../base/phone/Config";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import { VoiceSession } from "../../link/VoiceSession";
import { PageStack, preloadScreen, registerScreen } from "../../toolkit/PageStack";
import type { MatchingModel } from "./MatchingModel";
import { stopMatch, tryMatch } from "./premadeApi";
import "./register";

await Config.init();
// `search` reads the page's content right after opening it, so the screen has to be loaded
// beforehand.
await preloadScreen("/matching");
// A closed search tells the service to stop just for a user who is logged in.
vi.spyOn(Session, "isLogined", "get").mockReturnValue(true);
const opened: number[] = [];
registerManager("room", { openChatRoomScreenShow: async (rid: number) => void opened.push(rid) } as never);
registerScreen("/", async () => ({ open: () => ({}), View: () => null }));

/** Responses that are held back until a test sends them. */
const answers = new Map<string, (data: object) => void>();
const asked: string[] = [];
/**
 * Stands in for `fetch`. A second request to the same path replaces the first one's entry in
 * `answers`, so a test must answer the first before that if it still needs it. A reply counts as a
 * success unless it says otherwise.
 */
const answer = async (url: string) => {
  const path = new URL(url).pathname.slice(1);
  asked.push(path);
  return new Promise((done) => answers.set(path, (reply) => done(Response.json({ success: true, ...reply }))));
};
vi.stubGlobal("fetch", vi.fn(answer));

function search() {
  const stack = new PageStack();
  stack.open("/", {} as never);
  // A waiting time of 0 is still a defined one, so the model takes the search as already running
  // and sends no request when it opens.
  const entry = stack.open("/matching", { category: "2", wait: 0 });
  return { entry, model: (entry.content as unknown as { model: MatchingModel }).model };
}
const push = (name: PushName, data: object) => eventCenter.emit("Websocket.Event.Message", { name, data } as Push);

// The arrays and the map are emptied in place, because the fakes above keep using the same
// objects. An entry left in `answers` would end the next test's wait too early.
beforeEach(() => {
  opened.length = 0;
  asked.length = 0;
  answers.clear();
});

test("other games are offered at once if the service names no waiting time", async () => {
  const answer = tryMatch({ category: "2" });
  await vi.waitUntil(() => answers.has("match/match"));
  answers.get("match/match")?.({ data: {} });
  await expect(answer).resolves.toEqual({ is: "started", wait: 0 });
});

test("a player who is matched while he requests another room enters only one, and his search is not stopped", async () => {
  const { entry, model } = search();
  const asking = model.leaveFor.run("game");
  await vi.waitUntil(() => answers.has("room/idlegameroom"));
  push("match.user.count", { count: 3 });
  // A lower count that comes late must not reduce the number shown.
  push("match.user.count", { count: "2" });
  expect(model.players).toBe(3);
  push("match.succ", { rid: "7" });
  // The other room arrives after the match has closed the page, so the model must ignore it.
  answers.get("room/idlegameroom")?.({ data: { rid: "8" } });
  await asking;
  // No "match/stop" among the requests: it would undo the match that has just been made.
  expect([opened, asked, entry.ended]).toEqual([[7], ["room/idlegameroom"], true]);
});

test.each([
  ["is matched", "match.succ", { rid: "7" }, { is: "matched", rid: 7 }],
  ["finds no players", "match.fail", {}, { is: "refused", text: "暂时没有合适的队友，稍后再来试试" }],
] as const)("a player who %s before the response comes, or without one, is told so", async (_, name, data, outcome) => {
  const answer = tryMatch({ category: "2" });
  await vi.waitUntil(() => answers.has("match/match"));
  // The push comes before the response, and the outcome has to follow the push although the
  // response reports a failure.
  push(name, data);
  answers.get("match/match")?.({ success: false });
  await expect(answer).resolves.toEqual(outcome);
});

test("a player whose connection breaks during the request is told again what he may have missed", async () => {
  const answer = tryMatch({ category: "2" });
  await vi.waitUntil(() => answers.has("match/match"));
  eventCenter.emit("Websocket.Event.Connect", "Open");
  answers.get("match/match")?.({ data: { wait: 15 } });
  // The reconnect must cause a second request. Waiting for it makes sure that the reply below goes
  // to that one.
  await vi.waitUntil(() => asked.length === 2);
  push("match.succ", { rid: "7" });
  answers.get("match/match")?.({ data: { wait: 15 } });
  await expect(answer).resolves.toEqual({ is: "matched", rid: 7 });
});

test("a match during a reconnect is neither undone by the response nor searched for again", async () => {
  const { entry } = search();
  // two reconnects in a row: the second request waits for the response to the first
  for (const _ of [1, 2]) eventCenter.emit("Websocket.Event.Connect", "Open");
  await vi.waitUntil(() => answers.has("match/match"));
  push("match.succ", { rid: "7" });
  answers.get("match/match")?.({ data: { wait: 15 } });
  // Leaves time for the second request, which would show up in `asked` if it were still sent.
  await new Promise((later) => setTimeout(later, 50));
  expect([opened, asked, entry.ended]).toEqual([[7], ["match/match"], true]);
});

test("a match ends no call: the search starts again after it, and leads to the room then", async () => {
  search();
  const call = new AbortController();
  // Puts the user in a call until the controller aborts, so the model ignores the match that
  // follows.
  VoiceSession.call(call.signal);
  push("match.succ", { rid: "7" });
  expect([opened, asked]).toEqual([[], []]);
  call.abort();
  // The end of the call starts the search again without any reconnect.
  await vi.waitUntil(() => answers.has("match/match"));
  push("match.succ", { rid: "7" });
  answers.get("match/match")?.({ data: {} });
  expect(opened).toEqual([7]);
});

test.each([
  ["ends with the usual text when its phone has slept", 20, [], ["暂时没有合适的队友，稍后再来试试"]],
  ["leads into the room when its phone's clock was put forward", 0, [7], []],
])("a search that may be over %s", async (_, slept, rooms, texts) => {
  const show = vi.spyOn(Toast, "show").mockReturnValue();
  clock.tell(Date.now());
  const { entry, model } = search();
  const now = Date.now();
  // The phone's clock jumps 20 minutes ahead, longer than a search can last. The model cannot tell
  // yet whether that time has really passed.
  const phone = vi.spyOn(Date, "now").mockReturnValue(now + 20 * 60_000);
  eventCenter.emit("Websocket.Event.Connect", "Open");
  push("match.succ", { rid: "7" });
  // In doubt the model does nothing: it neither asks the service again nor enters the room, but it
  // keeps the match it was told about.
  expect([opened, asked]).toEqual([[], []]);
  // The service's time settles it. With 20 the minutes have really passed and the search is over;
  // with 0 just the phone's clock was changed.
  clock.tell(now + slept * 60_000);
  // The next tick acts on the new time: it either ends the search with the text or enters the room
  // kept from the push.
  model.tick();
  phone.mockRestore();
  expect([opened, show.mock.calls.map(([text]) => text), entry.ended]).toEqual([rooms, texts, true]);
  show.mockRestore();
  // A search that ends without a match sends a request to stop, which is answered here so that it
  // does not hang on into the next test. The matched one sends none.
  if (!slept) return;
  await vi.waitUntil(() => answers.has("match/stop"));
  answers.get("match/stop")?.({});
});

test("a search that starts again after a reconnect is stopped if its page has closed meanwhile", async () => {
  const { model } = search();
  eventCenter.emit("Websocket.Event.Connect", "Open");
  await vi.waitUntil(() => answers.has("match/match"));
  // Closes the page while the repeated request is still open, so its response reports a search
  // that nobody waits for.
  model.close();
  answers.get("match/match")?.({ data: { wait: 15 } });
  await vi.waitUntil(() => answers.has("match/stop"));
  answers.get("match/stop")?.({});
  expect(asked).toEqual(["match/match", "match/stop"]);
});

test("a lost request to stop is sent again until it arrives, and a new search waits for one more attempt", async () => {
  vi.useFakeTimers();
  const lose = async () => {
    asked.push("lost");
    throw new TypeError("The line is cut");
  };
  // The first two requests fail, and the later ones go back to the held responses.
  vi.mocked(fetch).mockImplementationOnce(lose).mockImplementationOnce(lose);
  stopMatch("2");
  // With fake timers, `waitUntil` moves the time forward at each check, so the pause before the
  // second attempt takes no real time.
  await vi.waitUntil(() => asked.length === 2);
  const search = tryMatch({ category: "2" });
  // The order matters: the request to stop has to get its response before the new search is sent,
  // or it could end that search.
  for (const path of ["match/stop", "match/match"]) {
    await vi.waitUntil(() => answers.has(path));
    answers.get(path)?.({ data: {} });
  }
  await search;
  vi.useRealTimers();
  expect(asked).toEqual(["lost", "lost", "match/stop", "match/match"]);
});
