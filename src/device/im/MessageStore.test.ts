/*
 * Checks how log entries become messages, conversations, unread counts and app events, against a
 * real SQLite database in memory. Most tests build entries with `from`, pass them through
 * `storeLogEntries`, and then read the result back from the store's history, its conversations or
 * the returned events. A test starts with a store of its own; those about two accounts put both
 * stores on one database. The order of the calls matters within a test, as later expectations
 * build on what earlier batches have left behind.
 */
import sqlite3InitModule from "@sqlite.org/sqlite-wasm";
import { expect, test, vi } from "vitest";
import type { LogEntry, Message } from "../../../wire/im";
import { MessageStore } from "./MessageStore";
import { storeLogEntries } from "./storeLogEntries";

const { oo1 } = await sqlite3InitModule();
/**
 * Without `db` each store gets an empty database. The account is assigned after the constructor,
 * and two stores with the same `db` but different owners act as two accounts on one device.
 */
const storeOf = (owner: number, db = new oo1.DB(":memory:")) =>
  Object.assign(new MessageStore(db), { owner, address: "http://api.quorin.localhost/" });

/**
 * `seq` is also the time, the text and a part of the id, so a higher number is newer in every
 * respect, and the same sender and number give the same message again. The conversation is the
 * sender's by default: a message of the user's own needs the partner as `targetId`.
 */
const from = (sender: number, seq: number, message: Partial<Message> = {}): LogEntry => ({
  seq,
  message: {
    messageUId: `${sender}.${seq}`,
    conversationType: "private",
    targetId: `${sender}`,
    title: "阿柚",
    senderUserId: `${sender}`,
    sentTime: seq,
    objectName: "RC:TxtMsg",
    content: { type: "text", content: `${seq}` },
    ...message,
  },
});
const place = (uid: number) => ({ type: "private", targetId: `${uid}` }) as const;

test("conversations come in pages: pinned ones first and only once", () => {
  const store = storeOf(1);
  storeLogEntries(
    store,
    [2, 3, 4, 5, 6].map((sender) => from(sender, sender)),
  );
  store.conversations.setTop(place(3), true);
  const page = (before: number) => store.conversations.page(3, before).map(({ targetId }) => targetId);
  // The first page has the pinned 3 and then the newest, 6 and 5. The next one asks for times
  // below 5 and gets 4 and 2, but not 3, which is older than 5 but pinned.
  expect([page(0), page(5), page(2)]).toEqual([["3", "6", "5"], ["4", "2"], []]);
  store.conversations.hide(place(6));
  storeLogEntries(store, [from(2, 7)]);
  // The new message moves 2 from the end to the top of the unpinned ones. With 6 hidden, 5 moves
  // up into the third place.
  expect(page(0)).toEqual(["3", "2", "5"]);
});

test("unread counts include only messages that the user has seen on no device", () => {
  const store = storeOf(1);
  // 2.1 was read elsewhere and 2.3 arrives twice, so only 2.2 and 2.3 count.
  storeLogEntries(store, [from(2, 1, { read: true }), from(2, 2), from(2, 3), from(2, 3)]);
  expect(store.conversations.unread).toBe(2);
  expect(store.history(place(2), 0, 9).map(({ isPast }) => isPast)).toEqual([false, false, true]);
  storeLogEntries(store, [{ seq: 4, recalled: { messageUId: "2.3", content: { type: "rcnotify" } } }]);
  expect(store.conversations.unread).toBe(1);
  store.conversations.see(place(2), store.seq);
  // The recall was entry 4 of the log, so the user has seen everything up to 4, not just up to the
  // last message.
  expect([store.conversations.unread, store.conversations.untold()]).toEqual([
    0,
    [expect.objectContaining({ targetId: "2", upTo: 4 })],
  ]);
  // 2.2 was seen already, so its recall must not take anything off the count: the 1 comes from
  // 2.6.
  storeLogEntries(store, [{ seq: 5, recalled: { messageUId: "2.2", content: { type: "rcnotify" } } }, from(2, 6)]);
  expect(store.conversations.unread).toBe(1);
  // 2.6 was still unread. The list clears it and 2.7 counts anew; a list that was ignored would
  // give 2, and one applied after the new message 0.
  storeLogEntries(store, [from(2, 7)], { seen: [{ conversationType: "private", targetId: "2" }] });
  expect(store.conversations.unread).toBe(1); // only the new message
});

test("an entry that cannot be stored is skipped alone, and no entry is stored twice", () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const store = storeOf(1);
  const bad = { seq: 2, message: { content: null, messageUId: {} } } as unknown as LogEntry;
  const odd = from(3, 3, { content: { type: "image", imageUrl: "https://evil.example/who", thumb: "javascript:1" } });
  const heavy = from(3, 4, { content: { type: "image", thumb: "data:image/SVG+xml,<svg/>" } });
  const vast = from(3, 5, {
    content: { type: "image", thumb: "data:image/jpeg;base64,/9j/4AAQSkZJRgABAQAAAQABAAD/wAALCD6APoABAREA/9k=" },
  });
  // Every plain object inherits a `constructor`, so a simple lookup by this type would find
  // something where it should find nothing.
  const alien = from(2, 6, { content: { type: "constructor" as never } });
  const taken = storeLogEntries(store, [from(2, 1), bad, odd, heavy, vast, alien]);
  // Six entries give five events, and `left` counts how many are still to follow. The bad one is
  // not counted, yet `seq` moves past it, or the next sync would ask for it again.
  expect(taken.map(({ message }) => (message as { left: number }).left)).toEqual([4, 3, 2, 1, 0]);
  expect(store.seq).toBe(6);
  for (const { content } of store.history(place(3), 0, 9)) expect(content).toMatchObject({ imageUrl: "", thumb: "" });
});

test("after a long absence the app gets an event for each sender's last plain text, and for each message with an extra", () => {
  const store = storeOf(1);
  // So many entries in one call count as bulk. `ImConnection` passes on live news in smaller
  // portions, to get an event for each message.
  const log = Array.from({ length: 200 }, (_, at) => from(2, at + 1));
  log[50] = from(2, 51, { content: { type: "text", content: "51", extra: '{"type":"game"}' } });
  const heard = storeLogEntries(store, log).map(({ message }) => message);
  expect(heard).toMatchObject([
    { left: 1, message: { messageUId: "2.51" } },
    { left: 0, message: { messageUId: "2.200" } },
  ]);
  storeLogEntries(store, log); // a reconnect may deliver them again
  // All 200 are stored and unread, although only two raised an event. The limit of 999 leaves room
  // for doubles to show up.
  expect([store.conversations.unread, store.history(place(2), 0, 999).length]).toEqual([200, 200]);
});

test("a command carries the conversation that it belongs to", () => {
  const command = from(2, 1, { objectName: "RC:CmdMsg", content: { name: "chat.gift", data: "{}" } });
  expect(storeLogEntries(storeOf(1), [command])).toMatchObject([
    { message: { message: { conversationType: "private", targetId: "2", content: { name: "chat.gift" } } } },
  ]);
});

test("pages of older messages raise one event, bring back no removed conversation, and leave read what was seen meanwhile", () => {
  const store = storeOf(1);
  const notice = from(3, 91, { read: true, objectName: "RC:RcNtf", content: { type: "rcnotify" } });
  // `upTo` sets `seq` to 99, though the last entry here is 92. `past` is the oldest number fetched
  // so far, from which the next older page goes on.
  expect(storeLogEntries(store, [from(2, 90), notice, from(4, 92)], { upTo: 99, past: 90 })).toHaveLength(2);
  expect([store.seq, store.past]).toEqual([99, 90]);
  store.conversations.see(place(2), store.seq);
  store.conversations.see(place(4), store.seq);
  store.conversations.hide(place(4));
  const older = [from(2, 60), from(3, 61), from(4, 62), from(5, 63), from(1, 64, { targetId: "5" })];
  expect(storeLogEntries(store, older, { past: 60 })).toEqual([{ type: "onPastReceived", message: 60 }]);
  expect([store.seq, store.past]).toEqual([99, 60]);
  const shown = () => store.conversations.page(0, 0).map(({ targetId, unreadCount }) => `${targetId}: ${unreadCount}`);
  // 2.60 stays read, as the user has seen all up to 99, and 4 stays hidden. The notice in 3 was
  // read, but 3.61 before it still counts. In 5 only the partner's message counts, not the user's
  // own.
  expect(shown()).toEqual(["3: 1", "2: 0", "5: 1"]);
  expect(store.history(place(2), 0, 9).map(({ sentTime }) => sentTime)).toEqual([90, 60]);

  const talk = Array.from({ length: 2000 }, (_, at) => from(4, at - 2000));
  storeLogEntries(store, talk, { past: 1 });
  expect(shown()).toEqual(["3: 1", "2: 0", "5: 1"]);
});

test("a new device fetches older messages until it has enough from conversations in which the user has written", () => {
  const store = storeOf(1);
  // Each call goes on below the numbers of the last one, as older pages do. The messages are made
  // from new to old, hence `reverse`. The numbers end far above 0, so a `past` of 0 is the store's
  // decision.
  let seq = 20_000;
  /** Adds messages and returns whether the device still wants older ones. */
  const take = (sender: number, count: number, answers = true) => {
    const talk = Array.from({ length: count }, () => from(sender, --seq));
    if (answers) talk.push(from(1, --seq, { targetId: `${sender}` }));
    storeLogEntries(store, talk.reverse(), { past: seq });
    return store.past > 0;
  };
  expect([2, 3, 4, 5].map((stranger) => take(stranger, 1000, false))).toEqual([true, true, true, true]);
  // The 4,000 messages of strangers did not count. With friends, 2,403 messages are not enough
  // yet, and 3,204 are.
  expect([6, 7, 8, 9].map((friend) => take(friend, 800))).toEqual([true, true, true, false]);
  expect([10, 11, 12].map((stranger) => take(stranger, 1000, false))).toEqual([false, false, false]);
});

test("a new device stops fetching older messages at a limit", () => {
  const store = storeOf(1);
  const flood = Array.from({ length: 10_000 }, (_, at) => from(2, at + 1));
  storeLogEntries(store, flood.slice(1), { past: 2 });
  // After 9,999 messages the device still wants more, and the next one ends it, although the user
  // has answered nobody.
  expect(store.past).toBe(2);
  storeLogEntries(store, flood.slice(0, 1), { past: 1 });
  expect(store.past).toBe(0);
});

test("a receipt marks only the user's own messages up to its time as read", () => {
  const store = storeOf(1);
  const mine = (seq: number) => from(1, seq, { targetId: "2" });
  storeLogEntries(store, [mine(1), from(2, 2), mine(3), { seq: 4, receipt: { targetId: "2", time: 3 } }, mine(5)]);
  storeLogEntries(store, [{ seq: 6, receipt: { targetId: "2", time: 1 } }]); // an older receipt changes nothing
  // The newest comes first: 5 was sent after the receipt's time, 3 exactly at it, and 2 is the
  // partner's. The later receipt for time 1 does not take back that 3 was read.
  expect(store.history(place(2), 0, 9).map(({ sentStatus }) => sentStatus)).toEqual(["SENT", "READ", "RECEIVED", "READ"]);
});

test("a failed message is sent again as the newest, with the id that it had", () => {
  const store = storeOf(1);
  const write = (uid: string) => store.add(place(2), { content: { type: "text" }, sender: "1", status: "SENDING", uid });
  // Both are written, in this order, so "1.next" is the newer one until `again` puts "1.mine" on
  // top.
  const [mine] = [write("1.mine"), write("1.next")];
  // A message that is still being sent cannot be sent again; only `fail` makes that possible.
  expect([store.again(mine), store.fail(mine), store.again(mine)]).toEqual([false, true, true]);
  expect(store.history(place(2), 0, 9)).toMatchObject([
    { messageUId: "1.mine", sentStatus: "SENDING" },
    { messageUId: "1.next" },
  ]);
});

test("two accounts on one device see only their own messages", () => {
  const db = new oo1.DB(":memory:");
  const [ann, ben] = [storeOf(1, db), storeOf(2, db)];
  const id = ann.add(place(2), { content: { type: "text" }, sender: "1", status: "SENDING", uid: "1.1" });
  // This entry has the id of the message that Ann has just added, so it confirms that one instead
  // of adding a second. Ben's copy with the same id is a message of its own.
  storeLogEntries(ann, [from(1, 1, { targetId: "2" })]);
  storeLogEntries(ben, [from(1, 1)]);
  expect([ann.history(place(2), 0, 9), ben.history(place(1), 0, 9)]).toMatchObject([
    [{ sentStatus: "SENT" }],
    [{ sentStatus: "RECEIVED" }],
  ]);
  // Ben has to try first: once Ann has removed the message, his failure would prove nothing.
  expect([ben.get(id), ben.remove([id]), ann.remove([id])]).toEqual([undefined, false, true]);
});

test("a message written offline stays below older ones that arrive later, and takes over the service's time", () => {
  const store = storeOf(1);
  const mine = store.add(place(2), { content: { type: "text" }, sender: "1", status: "SENDING", uid: "1.mine" });
  storeLogEntries(store, [from(2, 10), from(2, 20)]);
  const order = (before = 0, count = 9) => store.history(place(2), before, count).map(({ messageUId }) => messageUId);
  expect([order(), order(mine, 1)]).toEqual([["1.mine", "2.20", "2.10"], ["2.20"]]);
  const content = { content: { type: "text", content: "newest" } };
  // The service's entry gives "1.mine" the time 25, between 20 and 30. It comes after the newer
  // 2.30 in this batch, but must not replace it as the conversation's last message.
  storeLogEntries(store, [from(2, 30, content), from(1, 25, { messageUId: "1.mine", targetId: "2" })]);
  expect(order()).toEqual(["2.30", "1.mine", "2.20", "2.10"]);
  expect(store.conversations.page(0, 0)).toMatchObject([{ sentTime: 30, lastMessage: { content: "newest" } }]);
});

test("a closed account leaves no messages on the device, and other accounts keep theirs", () => {
  const db = new oo1.DB(":memory:");
  const [closed, other] = [storeOf(1, db), storeOf(2, db)];
  storeLogEntries(closed, [from(3, 1)]);
  storeLogEntries(other, [from(3, 2)]);
  closed.forget(1);
  expect([closed.conversations.page(0, 0), closed.seq, other.history(place(3), 0, 9)]).toEqual([[], -1, [expect.anything()]]);
  // Counts the rows of all accounts, as a store would show only its own and hide what was left
  // behind.
  expect(db.selectValue("select count(*) from message")).toBe(1);
});
