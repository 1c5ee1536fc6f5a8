/*
 * Runs `ownMessages` against a fake engine whose `connect` stays pending until a test completes it
 * with `open`. `owner` plays the account whose messages the engine holds, so a read returns that
 * id and a sent text is recorded together with it. Each test starts with account 5 logged in and
 * its messages open.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { XhrError } from "../../base/requests/XhrError";
import { LoginEnded } from "../../base/session/LoginEnded";
import { Session } from "../../base/session/Session";
import { registerNative } from "../../device/channel";
import { ownMessages } from "./ownMessages";

/** The account whose messages the phone app's engine reads: the previous one until another is connected. */
let owner = 0;
let tell: ((owner: string) => void) | undefined;
const sent: string[] = [];
const engine = {
  connect: () => new Promise<string>((done) => (tell = done)),
  getTotalUnreadCount: () => owner,
  sendMessage: ({ content }: { content: { content?: unknown } }) => ({ messageId: sent.push(`${owner}: ${content.content}`) }),
};
registerNative("rongcloud", { methods: engine });
/**
 * Completes the pending `connect`. `owner` changes before the answer, so whatever the answer
 * releases reads the new account; clearing `tell` makes the next `open` wait for a new `connect`.
 */
const open = async (uid: number) => {
  await vi.waitUntil(() => tell);
  owner = uid;
  tell?.(`${uid}`);
  tell = undefined;
};
const logIn = (uid: number) => Session.setValues({ uid, token: `${uid}` });
const read = () => ownMessages.read("getTotalUnreadCount");
const say = (content: string) =>
  ownMessages.change("sendMessage", { type: "private", targetId: "9", content: { content }, pushContent: "", pushData: "" });

await Config.init();
beforeEach(async () => {
  // Tests register engines with more methods, so the plain one is put back.
  registerNative("rongcloud", { methods: engine });
  sent.length = 0;
  Session.logout();
  await logIn(5);
  const opened = ownMessages.connect("five");
  await open(5);
  await opened;
});

test("reads and writes wait until the next account's messages are open", async () => {
  expect(await read()).toBe(5);
  Session.logout();
  await expect(read()).rejects.toThrow(LoginEnded);
  await logIn(6);
  // `openFor` still holds 5 and no connection has begun for 6, so events can only concern the
  // other account.
  expect(ownMessages.spokenOf).toBe("another");
  const [early, words] = [read(), say("在吗")];
  const opened = ownMessages.connect("six");
  const late = read();
  await open(6);
  expect([await early, await late, await opened]).toEqual([6, 6, "6"]);
  await words;
  expect(sent).toEqual(["6: 在吗"]);
});

test("a returning user reads his messages offline, unless the engine may have opened another account's", async () => {
  Session.logout();
  await logIn(5);
  expect(await read()).toBe(5);
  Session.logout();
  await logIn(6);
  // Starting to connect deletes `openFor` and puts both 5 and 6 in doubt, which the logout does
  // not undo.
  void ownMessages.connect("six");
  Session.logout();
  await logIn(5);
  vi.useFakeTimers();
  // The rejection is caught at once, as it happens while the fake clock advances, before `outcome`
  // is awaited.
  const outcome = read().catch((error) => error);
  await vi.advanceTimersByTimeAsync(8000);
  vi.useRealTimers();
  expect(await outcome).toEqual(new XhrError("Conn"));
  await open(6); // the engine opens the messages of account 6 late, after its logout
  // With an `open` method the read need not wait for a connection: the engine switches back to 5,
  // and `true` counts as success.
  registerNative("rongcloud", { methods: { ...engine, open: ({ uid }: { uid: number }) => (owner = uid) > 0 } });
  expect(await read()).toBe(5);
});

test("a response from before a change of accounts is rejected, and waiting messages are not sent", async () => {
  let answer: ((message: object) => void) | undefined;
  registerNative("rongcloud", { methods: { ...engine, getMessage: () => new Promise<object>((done) => (answer = done)) } });
  const asked = ownMessages.read("getMessage", { messageId: 1 }).catch((error) => error);
  await vi.waitUntil(() => answer);
  Session.logout();
  await logIn(6);
  // Waits, because `openFor` is still 5 while 6 is logged in.
  const waiting = say("只有六号想说").catch((error) => error);
  answer?.({ content: "私信" });
  expect(await asked).toBeInstanceOf(LoginEnded);
  Session.logout();
  await logIn(5);
  // The messages of 5 are open again, but the wait is bound to the login of 6, which has ended.
  expect(await waiting).toBeInstanceOf(LoginEnded);
  expect(sent).toEqual([]);
});

test.each([
  [5, "5 reads them without a connection"],
  [6, "5 waits"],
])("after an update that finds messages which %i has sent, %s", async (sender) => {
  // Gives the later imports a fresh state. The native methods must be registered anew too, as the
  // imports at the top keep the old modules.
  vi.resetModules();
  const { Config: started, setting } = await import("../../base/phone/Config");
  await started.init();
  started.delete(setting("im.openFor", { of: "phone", secret: false }));
  const { registerNative } = await import("../../device/channel");
  const sent = { messageDirection: "SEND", messageUId: "a", senderUserId: `${sender}` };
  const talks = { getConversationListByPage: () => [{ type: "private", targetId: "9" }], getHistoryMessages: () => [sent] };
  registerNative("rongcloud", { methods: { ...engine, ...talks } });
  const { ownMessages: updated } = await import("./ownMessages");
  vi.useFakeTimers();
  const outcome = updated.read("getConversationListByPage", { count: 0, startTime: 0 }).catch((error) => error.code);
  await vi.advanceTimersByTimeAsync(8000);
  vi.useRealTimers();
  // Sender 5 proves whose messages are open, so `openFor` is stored and the list is returned.
  // Sender 6 leaves it empty, and the wait ends after 8000 ms.
  expect(await outcome).toEqual(sender === 5 ? talks.getConversationListByPage() : "Conn");
});
