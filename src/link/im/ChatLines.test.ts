/*
 * Runs `ChatLines` against an in-memory store that answers for the native `rongcloud` channel. To
 * announce a message, a test changes `stored` first and emits the event afterwards, as the list
 * takes only the id from such an event and reads the message itself from the store. Before each
 * test the store holds messages 1 to 100, and `lines` has loaded its first page, 61 to 100.
 * Effects of an event come asynchronously, so the tests poll for them with `vi.waitFor`.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { eventCenter } from "../../base/events";
import { Config } from "../../base/phone/Config";
import { Session } from "../../base/session/Session";
import { registerNative } from "../../device/channel";
import { ChatLines } from "./ChatLines";
import { registerCard } from "./cards";
import { MessageContent } from "./MessageContent";
import { messageSync } from "./messageSync";
import { saveMessageAnswer } from "./saveMessageAnswer";

interface Stored {
  messageId: number;
  targetId: string;
  sentStatus: string;
  sentTime?: number;
  content: { type: string; content: string };
  /**
   * Written by `setMessageExtra`. The `extra` that names a card is a different one, inside
   * `content`.
   */
  extra?: string;
}

let stored: Stored[] = [];
/**
 * Returns the stored object itself, so a test can change the message later. Ids start at 1 in each
 * test, which makes `stored[99]` message 100.
 */
const store = (messageId: number, targetId = "7") => {
  const message = { messageId, targetId, sentStatus: "SENT", content: { type: "text", content: `${messageId}` } };
  stored.push(message);
  return message;
};
registerNative("rongcloud", {
  methods: {
    open: () => true,
    // Gives the newest message first, as `ChatLines` takes the last entry of a page for its
    // oldest. With 100 messages and a count of 40, -1 yields 100 down to 61, and 61 then yields 60
    // down to 21.
    getHistoryMessages: ({ oldestMessageId: before, count }: { oldestMessageId: number; count: number }) =>
      whole(stored.filter(({ messageId }) => before === -1 || messageId < before))
        .reverse()
        .slice(0, count),
    getMessage({ messageId }: { messageId: number }) {
      const [message] = whole(stored.filter((one) => one.messageId === messageId));
      if (!message) throw new Error(`There is no message ${messageId}`);
      return message;
    },
    setMessageExtra: ({ messageId, value }: { messageId: number; value: string }) =>
      !!Object.assign(stored.find((one) => one.messageId === messageId) ?? {}, { extra: value }),
  },
});
await Config.init();
await Session.setValues({ uid: 5, token: "t" });
/**
 * Copies each message, so that one already read keeps its old state when the store changes. The
 * tests with late cards rely on such outdated copies.
 */
const whole = (messages: Stored[]) => messages.map((message) => ({ ...message, conversationType: "private" }));

let lines: ChatLines;
const ids = () => lines.messages.map(({ messageId }) => messageId);
beforeEach(async () => {
  stored = [];
  for (let id = 1; id <= 100; id++) store(id);
  lines = new ChatLines("private", "7", new AbortController().signal);
  await lines.older();
});

test("older pages are added before the first message until there are none, and new messages are sorted in", async () => {
  expect([ids()[0], ids().at(-1)]).toEqual([61, 100]);
  // The second call returns at once because the first is still loading. So one page is added, and
  // the list starts at 21 with 80 messages.
  await Promise.all([lines.older(), lines.older()]);
  expect([ids()[0], ids().length]).toEqual([21, 80]);
  // Sent in the wrong order on purpose. Without a `sentTime` the id decides, so 102 must end up
  // before 103.
  for (const id of [103, 102]) eventCenter.emit("im.message.received", { ...store(id), left: 0, message: {} });
  eventCenter.emit("im.message.received", { ...store(104, "8"), left: 0, message: {} });
  await vi.waitFor(() => expect(ids().slice(-3)).toEqual([100, 102, 103]));
  await lines.older();
  // The call before brings 1 to 20, and this one an empty page, which alone ends `hasOlder`. The
  // 100 old messages and 102 and 103 make 102 in total.
  await lines.older();
  expect([ids().length, lines.hasOlder]).toEqual([102, false]);
  lines.remove([1, 50]);
  expect(ids().length).toBe(100);
});

test("a message that is deleted while it is read is neither listed nor an error", async () => {
  store(101);
  const reading = [lines.read(100), lines.read(101)];
  stored = stored.filter(({ messageId }) => messageId !== 101);
  // 100 is still in the store, so its read succeeds and must be dropped because the id was
  // removed. The read of 101 may fail, which is no error for a removed id.
  lines.remove([100, 101]);
  await Promise.all(reading);
  expect(ids().at(-1)).toBe(99);
});

test("the chat of a new device also loads messages older than one that arrived during the first page", async () => {
  lines = new ChatLines("private", "7", new AbortController().signal);
  const reading = lines.older();
  // Changes the first message from none to 100 while the page loads. The `older()` below is
  // ignored as the first still runs, so that one has to load a further page by itself.
  lines.list([Object.assign(new MessageContent({}), { messageId: 100 })]);
  await Promise.all([reading, lines.older()]);
  expect(ids()[0]).toBeLessThan(61);
});

test("a listed message stays the same object when it is read, answered or recalled", async () => {
  const last = lines.messages.at(-1);
  if (last) last.displayTime = "9:07";
  // A receipt for another target must leave this chat's messages alone.
  eventCenter.emit("im.message.read.receipt.received", { targetId: "8" });
  expect(last?.sentStatus).toBe("SENT");
  eventCenter.emit("im.message.read.receipt.received", { targetId: "7" });
  expect(last?.sentStatus).toBe("READ");

  await saveMessageAnswer(100, { ok: 1 });
  expect([last?.inlineExtra, stored[99]?.extra]).toEqual(['{"ok":1}', '{"ok":1}']);

  Object.assign(stored[99] ?? {}, { content: { type: "rcnotify" } });
  eventCenter.emit("im.message.recall", { messageId: 100, targetId: "7" });
  await vi.waitFor(() => expect(last?.type).toBe("rcnotify"));
  // `displayTime` is set on the listed object and not in the store, so it survives only if the
  // recall updates that object instead of replacing it.
  expect(lines.messages.at(-1)).toBe(last);
  expect(last?.displayTime).toBe("9:07");
});

test("a message that the service delivers twice is listed once", () => {
  const extra = '{"uuid":"a"}';
  const [first, second] = [1, 2].map((messageId) => Object.assign(new MessageContent({ type: "text", extra }), { messageId }));
  // The first id seen for a `uuid` keeps it: 1 is listed, 2 is skipped as its twin, and the
  // repeated 1 updates the listed message.
  lines.list([first, second, first] as MessageContent[]);
  expect(lines.messages.filter((one) => one.extra === extra)).toEqual([first]);
});

test("a message moves to the place of its time at the service, and a chat that was offline lists what it missed", async () => {
  const mine = lines.messages.at(-1);
  // `store(101)` adds 101 without a time, and its copy becomes 102 with time 5. Message 100 then
  // gets time 9 and has to move behind both, although its id is lower.
  stored.push({ ...store(101), messageId: 102, sentTime: 5 });
  Object.assign(stored[99] ?? {}, { sentTime: 9 });
  eventCenter.emit("im.conn.changed", "connected");
  await vi.waitFor(() => expect(ids().slice(-4)).toEqual([99, 101, 102, 100]));
  expect(lines.messages.at(-1)).toBe(mine);
  expect(new Set(ids()).size).toBe(ids().length);
});

test("after a long absence no gap remains, even if the newest message was listed before", async () => {
  for (let id = 101; id <= 1000; id++) store(id);
  // Leaves a gap from 101 to 999. Stopping at the newest listed message would keep it, so the list
  // must read back to 61: 40 messages first, then up to 400 at a time.
  await lines.read(1000);
  eventCenter.emit("im.conn.changed", "connected");
  await vi.waitFor(() => expect(ids().length).toBeGreaterThanOrEqual(940));
  // Expects consecutive ids that end at 1000, however far back the last page reached.
  expect(ids()).toEqual(Array.from(ids(), (_, at) => 1000 - ids().length + at + 1));
});

test("a chat that was empty lists all messages, though events come only for those of others", async () => {
  const all = stored;
  stored = [];
  lines = new ChatLines("private", "7", new AbortController().signal);
  await lines.older();
  stored = all;
  // Leaves out 3, 6, 9 and so on, which only the catch-up can find. If that begins while the list
  // is still empty, it reads a single page, and must read back again once a first message is
  // listed.
  for (const one of all) if (one.messageId % 3) eventCenter.emit("im.message.received", { ...one, left: 0, message: {} });
  eventCenter.emit("im.conn.changed", "connected");
  await vi.waitFor(() => expect(ids()).toEqual(all.map(({ messageId }) => messageId)));
});

test("an empty chat on a new device waits for its first messages, but only for a limited time", async () => {
  stored = [];
  // Comes before `wait()`, so that a timer started there is a fake one.
  vi.useFakeTimers();
  messageSync.wait();
  lines = new ChatLines("private", "7", new AbortController().signal);
  await lines.older();
  expect(lines.hasOlder).toBe(true);
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  expect(lines.hasOlder).toBe(false);

  messageSync.wait();
  lines = new ChatLines("private", "7", new AbortController().signal);
  await lines.older();
  expect(lines.hasOlder).toBe(true);
  // The catch-up finds nothing and ends `hasOlder` without waiting for the time limit.
  eventCenter.emit("im.conn.changed", "connected");
  await vi.waitFor(() => expect(lines.hasOlder).toBe(false));
});

test("a message that is sent while a card's code loads stays marked as sent", async () => {
  let bring = (_: never) => {};
  const load = vi.fn(() => new Promise<never>((done) => (bring = done)));
  registerCard("text/gallery.late", load);
  const mine = Object.assign(store(101), { sentStatus: "SENDING" });
  Object.assign(store(102), { content: { type: "text", extra: '{"type":"gallery.late"}' } });
  eventCenter.emit("im.conn.changed", "connected");
  await vi.waitFor(() => expect(load).toHaveBeenCalled());
  // The catch-up has already read 101 as "SENDING" and now waits for the card of 102. It must read
  // both again afterwards, or its old copy would undo "SENT".
  mine.sentStatus = "SENT";
  eventCenter.emit("im.message.sent", { messageId: 101, left: 0 });
  await vi.waitFor(() => expect(ids().at(-1)).toBe(101));
  bring({ read: () => undefined } as never);
  await vi.waitFor(() => expect(ids().at(-1)).toBe(102));
  expect(lines.messages.at(-2)?.sentStatus).toBe("SENT");
});

test("a message that is recalled while its card's code loads stays recalled", async () => {
  let bring = (_: never) => {};
  const load = vi.fn(() => new Promise<never>((done) => (bring = done)));
  registerCard("text/gallery.recalled", load);
  const theirs = Object.assign(store(101), { content: { type: "text", extra: '{"type":"gallery.recalled"}' } });
  eventCenter.emit("im.message.received", { messageId: 101, left: 0, message: {} });
  await vi.waitFor(() => expect(load).toHaveBeenCalled());
  theirs.content = { type: "rcnotify" } as never;
  eventCenter.emit("im.message.recall", { messageId: 101, targetId: "7" });
  await vi.waitFor(() => expect(lines.messages.at(-1)?.type).toBe("rcnotify"));
  bring({ read: () => undefined } as never);
  // The type is right already, so `vi.waitFor` would pass at once. This lets the delayed first
  // read finish before the last check.
  await new Promise((done) => setTimeout(done));
  expect(lines.messages.at(-1)?.type).toBe("rcnotify");
});
