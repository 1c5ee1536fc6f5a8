/*
 * Checks what `Im`, `deliverMessage` and `emitChannelEvent` make of the native channel's answers
 * and events. A proxy stands in for the native side: it records each call in `calls` and replies
 * with what the test has put into `answers` under the method's name. Requests to the service go
 * through a mocked `ask`, and events of the native side are played by calling `emitChannelEvent`
 * directly. Before each test the records, answers and stored token are cleared and account 5 is
 * logged in.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { eventCenter } from "../../base/events";
import { Config, type ConfigKey } from "../../base/phone/Config";
import { ask } from "../../base/requests/ask";
import { LoginEnded } from "../../base/session/LoginEnded";
import { Session } from "../../base/session/Session";
import { PlatformException, registerNative } from "../../device/channel";
import { deliverMessage } from "./deliverMessage";
import { Im } from "./Im";
import { MessageContent, SendUser } from "./MessageContent";
import { emitChannelEvent } from "./messageEvents";

vi.mock("../../base/requests/ask", () => ({ ask: vi.fn() }));

const calls: [string, unknown][] = [];
/**
 * Replaced as a whole by the tests, so the proxy looks the answer up at the time of the call.
 */
let answers: Record<string, unknown> = {};
const methods = new Proxy(
  {},
  {
    get(_, method: string) {
      // Without this the proxy would offer `sendPhoto` like any other name. As it is missing,
      // images are expected to go out by `sendImageMessage`.
      if (method === "sendPhoto") return undefined; // only the browser's own engine has it
      return (argument: unknown) => {
        calls.push([method, argument]);
        const answer = answers[method];
        // An `Error` as the answer makes the native call fail, and a function is run for its
        // result.
        if (answer instanceof Error) throw answer;
        return typeof answer === "function" ? answer() : answer;
      };
    },
  },
);
registerNative("rongcloud", { methods });
registerNative("default_method_channel", { methods: { writeFile: () => "/real/1" } });
await Config.init();
await Config.set("im.openFor" as ConfigKey, "5");

beforeEach(async () => {
  // Empties the array in place, as the proxy keeps writing to the same one.
  calls.length = 0;
  answers = {};
  vi.mocked(ask).mockReset();
  // A token left by an earlier test would let `login` skip the request that the login tests count
  // or rely on.
  Config.delete("Im.Token" as ConfigKey);
  await Session.setValues({ uid: 5, token: "t" });
});

test("each call is sent to the native side with the right arguments", async () => {
  const user = new SendUser("5", "阿柚", "a.webp");
  const message = new MessageContent({ type: "text", user, content: "在吗" });
  const text = { type: "text", content: "在吗", user: { id: "5", name: "阿柚", portraitUri: "a.webp" } };
  const to = { type: "private", targetId: "7" };
  answers = {
    sendMessage: { messageId: 3 },
    sendImageMessage: { messageId: 4 },
    getHistoryMessages: [],
    clearMessagesUnreadStatus: true,
  };

  expect(await Im.sendMessage("private", "7", message)).toBe(3);
  await Im.sendVoiceMessage("private", "7", message, "QQ==", 2, "a.webm");
  await Im.sendImageMessage("private", "7", message, new Blob([], { type: "image/gif" }));
  await Im.getHistoryMessages("private", "7");
  await Im.removeConversation("private", "7");
  const push = { pushContent: "", pushData: "" };
  const rest = { extra: undefined, user: text.user };
  // The order matters too: a conversation's unread status is cleared before it is removed. A voice
  // message uses the native `sendMessage`, with `extra` and `user` taken from the given message.
  // `toEqual` treats an undefined `extra` like a missing one.
  expect(calls).toEqual([
    ["sendMessage", { ...to, content: text, ...push }],
    ["sendMessage", { ...to, content: { type: "voice", base64: "QQ==", duration: 2, uri: "a.webm", ...rest }, ...push }],
    ["sendImageMessage", { ...to, content: { type: "image", imageUrl: "file:///real/1", full: true, ...rest }, ...push }],
    ["getHistoryMessages", { ...to, oldestMessageId: -1, count: 20 }],
    ["clearMessagesUnreadStatus", to],
    ["removeConversation", to],
  ]);
  // `answers` has no entry for this method, so the native side returns undefined, and the call
  // must resolve with that instead of failing.
  expect(await Im.insertMessage("private", "7", message)).toBeUndefined();
  answers.sendMessage = new PlatformException("22408", "FORBIDDEN_IN_GROUP");
  await expect(Im.sendMessage("group", "7", message)).rejects.toThrow("你在当前群组中已被禁言");
});

test("deliverMessage resolves when a message has arrived, tries again after a rate limit, and deletes a refused one", async () => {
  const message = new MessageContent({ type: "text", user: new SendUser("5", "阿柚", "a.webp"), content: "来吗" });
  answers = { sendMessage: { messageId: 3 } };
  // Emits the events before the promise of `sendMessage` can resolve, so `deliverMessage` must not
  // miss a result that comes before it knows its message's id. The success of message 2 belongs to
  // another message and must not count.
  const deliver = (type: string, result: unknown) => {
    const delivered = deliverMessage("private", "7", message);
    emitChannelEvent({ type: "msgSendOk", message: 2 });
    emitChannelEvent({ type, message: result });
    return delivered;
  };
  await deliver("msgSendOk", 3);
  await expect(deliver("msgSendFailed", { messageId: 3, errCode: 405 })).rejects.toThrow("拉黑后无法聊天");
  expect(calls.at(-1)).toEqual(["deleteMessages", { messageIds: [3] }]);

  vi.useFakeTimers();
  // Not awaited, as the second attempt waits for the fake clock. It is sent within the next
  // second, again gets id 3, and succeeds with the event below.
  const late = deliver("msgSendFailed", { messageId: 3, errCode: 20604 });
  await vi.advanceTimersByTimeAsync(1000);
  emitChannelEvent({ type: "msgSendOk", message: 3 });
  await late;
  // The refused message is deleted before the second attempt, so it does not remain beside the new
  // one.
  expect(calls.slice(-3).map(([method]) => method)).toEqual(["sendMessage", "deleteMessages", "sendMessage"]);
  vi.useRealTimers();
});

test("deliverMessage stops when another account logs in", async () => {
  const message = new MessageContent({ type: "text", user: new SendUser("5", "阿柚", "a.webp"), content: "来吗" });
  answers = { sendMessage: { messageId: 3 } };
  vi.useFakeTimers();
  // Covers both ways to wait: for the result of a sent message, and for the next attempt after a
  // rate limit.
  for (const outcome of [undefined, { messageId: 3, errCode: 20604 }]) {
    // Catches at once, so that the rejection is handled whenever it comes and can be compared as a
    // value below.
    const delivered = deliverMessage("private", "7", message).catch((error) => error);
    if (outcome) emitChannelEvent({ type: "msgSendFailed", message: outcome });
    await vi.advanceTimersByTimeAsync(500);
    const before = calls.length;
    Session.logout();
    void Session.setValues({ uid: 6, token: "six" });
    await vi.advanceTimersByTimeAsync(1000);
    // A late success for the same id must not complete the delivery, as the account has changed
    // since.
    emitChannelEvent({ type: "msgSendOk", message: 3 });
    expect(await delivered).toBeInstanceOf(LoginEnded);
    expect(calls.length).toBe(before);
    Session.logout();
    void Session.setValues({ uid: 5, token: "t" });
  }
  vi.useRealTimers();
});

test("a new question is not sent while the last one waits for its answer", async () => {
  // An empty list, null and an empty object must each count as no answer. The reason is returned
  // as text, not thrown, and no message reaches the native side.
  for (const nothing of [[], null, {}]) {
    vi.mocked(ask).mockResolvedValue(nothing as never);
    expect(await Im.sendTruewordMessage("private", "7", "true_word_normal")).toBe("对方还没有回答你的问题！");
  }
  expect(calls).toEqual([]);
});

test("a login stores its token for the same account, and deletes a refused one", async () => {
  vi.mocked(ask).mockResolvedValue({ uid: 5, token: "one" } as never);
  answers.connect = "5";
  expect([await Im.login(), await Im.login()]).toEqual([true, true]);
  // The second login finds the stored token, so the service is asked once for two logins.
  expect(ask).toHaveBeenCalledTimes(1);

  // A refusal makes `login` resolve with false, not reject. The token has to go, or the next login
  // would try the refused one again.
  answers.connect = new PlatformException("31004");
  expect(await Im.login()).toBe(false);
  expect(Config.get("Im.Token" as ConfigKey)).toBeUndefined();
});

test("an account that logged out while its token was requested is not connected", async () => {
  vi.mocked(ask).mockImplementation(async () => {
    // Changes the account in the middle of the request. The token that arrives is for 5 while 6 is
    // logged in, so it must not be used to connect.
    await Session.setValues({ uid: 6, token: "other" });
    return { uid: 5, token: "one" } as never;
  });
  expect(await Im.login()).toBe(false);
  expect(calls).toEqual([]);
});

test("emitChannelEvent turns events of the channel into events of the app", () => {
  const heard: unknown[] = [];
  for (const name of ["im.unread.changed", "im.message.received", "im.cmd", "im.message.send.fail"] as const) {
    eventCenter.addPermanentListener(name, (data) => heard.push([name, data]));
  }
  const receive = (message: object) => emitChannelEvent({ type: "onReceived", message: { message, left: 3 } });
  // Runs twice, once per character, to deliver the same `messageUId` again. Only the first may be
  // announced.
  for (const _ of "12") receive({ messageId: 12, messageUId: "a", objectName: "RC:TxtMsg", content: {} });
  receive({ messageId: 13 });
  receive({ objectName: "RC:CmdMsg", content: { name: "sync", data: '{"money":1}' } });
  // Its data is broken JSON, so no command may come of it, and nothing may be thrown.
  receive({ objectName: "RC:CmdMsg", content: { name: "sync", data: "{" } });
  emitChannelEvent({ type: "msgSendFailed", message: { messageId: 4, errCode: "20604" } });
  // Every plain object inherits a `constructor`, so a careless lookup of handlers by type would
  // find one here.
  emitChannelEvent({ type: "constructor", message: {} });
  emitChannelEvent("nonsense");
  expect(heard.filter((event) => !JSON.stringify(event).startsWith('["im.unread'))).toEqual([
    ["im.message.received", expect.objectContaining({ messageId: 12, left: 3 })],
    ["im.cmd", expect.objectContaining({ name: "sync", data: { money: 1 } })],
    ["im.message.send.fail", { messageId: 4, errCode: 20604, errMessage: "一秒钟最多能发送5条消息" }],
  ]);
  // The three events above and one unread change for each of the five received messages, even the
  // repeated and the unreadable ones.
  expect(heard).toHaveLength(8);
});
