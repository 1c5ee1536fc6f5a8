/*
 * Drives a real Messenger on an in-memory SQLite database, with the browser's WebSocket and
 * XMLHttpRequest replaced by small stubs. Requests from the device gather in `asked`, and events
 * for the app in `heard`. The stubs put their controls into the variables `tell`, `hangUp` and
 * `arrive`, which tests call to play the service. A newer connection or upload overwrites these
 * controls, so a test that needs an older one keeps its own reference.
 */
import sqlite3InitModule, { type Database } from "@sqlite.org/sqlite-wasm";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type ImContent, type ImRequest, type ImServerMessage, usedElsewhereCloseCode } from "../../../wire/im";
import { Messenger } from "./Messenger";
import type { ImChannelEvent } from "./storeLogEntries";

const { capi, oo1 } = await sqlite3InitModule();

let asked: ImRequest[];
/** Sends a message from the service to the device. */
let tell: (told: ImServerMessage) => void;
/** The service's time; 0 if responses do not carry it. */
let serviceTime = () => 0;
/** Closes the connection from the service's side. */
let hangUp: (code: number) => void;
/** Finishes the running upload with this path. */
let arrive: (path: string) => void;
let messenger: Messenger;
/** The events that the app received. */
let heard: ImChannelEvent[];
let db: Database;

class Line {
  static OPEN = 1;
  readyState = 1;
  onopen = () => {};
  onmessage = (_: { data: string }) => {};
  onclose = (_: { code: number }) => {};
  constructor() {
    hangUp = (code) => this.onclose({ code });
    // Deferred, because the handlers are assigned only after the constructor returns. A direct
    // call would reach the empty default.
    setTimeout(() => this.onopen());
    tell = (told) => this.onmessage({ data: JSON.stringify(told) });
  }
  send(text: string) {
    const question: ImRequest = JSON.parse(text);
    asked.push(question);
    // The device starts with an empty log up to 7, so the entries in the tests begin at 8.
    if (question.op === "sync") tell({ log: [], upTo: 7 });
    // Without a `code`, the answer counts as success. Under fake timers it comes only when the
    // test advances them.
    setTimeout(() => tell({ id: question.id, uid: 1, now: serviceTime() }), 2);
  }
  /**
   * Does not call `onclose`, so a close is reported only through `hangUp`.
   */
  close() {}
}

class Upload {
  upload = {};
  status = 200;
  responseText = "";
  onload = () => {};
  open() {}
  setRequestHeader() {}
  /**
   * The upload stays pending until a test calls `arrive`, which sets the path before `onload`
   * reads it.
   */
  send() {
    arrive = (path) => {
      this.responseText = path;
      this.onload();
    };
  }
}

interface Received {
  message: { content: ImContent };
}

beforeEach(async () => {
  asked = [];
  vi.stubGlobal("WebSocket", Line);
  vi.stubGlobal("XMLHttpRequest", Upload);
  heard = [];
  db = new oo1.DB(":memory:");
  messenger = new Messenger(db, (happening) => heard.push(happening));
  // Must precede `connect`, which hands the store's owner to the connection.
  messenger.serve(1, "http://api.quorin.localhost/");
  await messenger.connect({ token: "x" });
});
afterEach(() => messenger.logout());

const friend = { type: "private", targetId: "2" } as const;
const sent = () => asked.flatMap((question) => (question.op === "send" ? question : []));
const say = (content: string) => messenger.sendMessage({ ...friend, content: { type: "text", content } })?.messageId ?? 0;
/**
 * Resets `arrive` to a function without parameters. Its `length` turns from 0 to 1 once the upload
 * has begun, and the tests wait for that.
 */
const record = () => {
  arrive = () => {};
  return messenger.sendMessage({ ...friend, content: { type: "voice", base64: "GkXfAAAA" } })?.messageId ?? 0;
};

test("each conversation is reported as read only once when the user reads many in a row", async () => {
  const people = Array.from({ length: 20 }, (_, at) => `${at + 2}`);
  for (const targetId of people) {
    messenger.clearMessagesUnreadStatus({ type: "private", targetId });
    // Lets pending promise callbacks run between the calls, so that later conversations are marked
    // while a report is already under way.
    await Promise.resolve();
  }
  const told = () => asked.flatMap((question) => (question.op === "seen" ? question.targetId : []));
  await expect.poll(() => new Set(told()).size).toBe(people.length);
  expect(told().sort()).toEqual(people.toSorted());
});

test("a user who was logged out by a request learns from the connection that he logged in elsewhere, but not after a new login", async () => {
  const statuses = () => heard.flatMap(({ type, message }) => (type === "onConnectionStatusChanged" ? message : []));
  // The next `connect` replaces `hangUp`, so the first connection's function is kept here.
  const last = hangUp;
  messenger.logout();
  last(usedElsewhereCloseCode);
  expect(statuses()).toEqual(["connected", 6]);
  await messenger.connect({ token: "y" });
  // The messenger drops status changes from a connection that is no longer its current one.
  last(usedElsewhereCloseCode);
  expect(statuses()).toEqual(["connected", 6, "connected"]);
});

test("a message deleted during its upload is not sent, and one deleted after it was sent does not come back", async () => {
  const voice = record();
  await vi.waitFor(() => expect(arrive).toHaveProperty("length", 1));
  messenger.deleteMessages({ messageIds: [voice] });
  arrive("/storage/im/1.webm");
  const text = say("在吗");
  // The text waits for the voice message's turn to end, so once it is out, the voice message would
  // already have been sent before it.
  await expect.poll(sent).toMatchObject([{ content: { content: "在吗" } }]);
  messenger.deleteMessages({ messageIds: [text] });
  const message = {
    ...(sent()[0] as Extract<ImRequest, { op: "send" }>),
    title: "",
    senderUserId: "1",
    sentTime: 8,
    objectName: "RC:TxtMsg",
  };
  // Delivers the deleted text under its own `messageUId`, as the log had not confirmed it before
  // the deletion.
  tell({ log: [{ seq: 8, message }] });
  expect(messenger.getHistoryMessages({ ...friend, oldestMessageId: 0, count: 9 })).toEqual([]);
});

test("a text written after a voice message is sent after it, unless the upload takes too long", async () => {
  record();
  say("听听看");
  await vi.waitFor(() => expect(arrive).toHaveProperty("length", 1));
  arrive("/storage/im/1.webm");
  await expect.poll(sent).toMatchObject([{ content: { type: "voice" } }, { content: { content: "听听看" } }]);
  // Must come before `record`, so that the six-second limit on waiting for a file runs on the fake
  // clock. Advancing by 9000 ms then passes it, while the upload never finishes.
  vi.useFakeTimers();
  record();
  say("在吗");
  await vi.advanceTimersByTimeAsync(9000);
  vi.useRealTimers();
  expect(sent().slice(2)).toMatchObject([{ content: { content: "在吗" } }]);
});

test("a message inserted on this device stands last, or where its time belongs", () => {
  const insert = (content: string, sentTime?: number) =>
    messenger.insertMessage({ ...friend, senderUserId: "1", content: { type: "text", content }, ...(sentTime && { sentTime }) });
  const { sentTime } = insert("来了") as { sentTime: number };
  insert("早就领了", sentTime - 5000);
  // Gets a time at least 1 ms after the newest stored one, so it sorts after the first message
  // even within the same millisecond.
  insert("刚刚");
  const lines = messenger.getHistoryMessages({ ...friend, oldestMessageId: 0, count: 9 });
  expect(lines.map((line) => (line.content as { content: string }).content)).toEqual(["刚刚", "来了", "早就领了"]);
});

test("a message has the service's time after the next ping, when the phone's clock was put forward", async () => {
  vi.useFakeTimers();
  const begin = Date.now() - performance.now();
  // Follows `performance.now()`, which the jump of the system time below does not move.
  serviceTime = () => begin + performance.now();
  // The new token forces a new connection, whose timers are fake. It is not awaited, since it
  // opens only when the timers advance.
  void messenger.connect({ token: "y" });
  await vi.advanceTimersByTimeAsync(1000);
  vi.setSystemTime(Date.now() + 86_400_000);
  await vi.advanceTimersByTimeAsync(21_000);
  const late = Number(messenger.getMessage({ messageId: say("在吗") })?.sentTime) - serviceTime();
  expect(Math.abs(late)).toBeLessThan(1000);
  // `beforeEach` does not reset this variable, so later tests would otherwise keep this clock.
  serviceTime = () => 0;
  vi.useRealTimers();
});

test("a flood of messages is stored in few transactions, and the app gets an event for each", async () => {
  let steps = 0;
  // Counts commits. The hook returns 0 each time, as any other value would turn the commit into a
  // rollback.
  capi.sqlite3_commit_hook(db, () => Number(++steps < 0), 0);
  const words = Array.from({ length: 250 }, (_, at) => `${at}`);
  for (const [at, content] of words.entries()) {
    // Spreads the messages over 40 senders, "2" to "41"; messages 0 and 40 both come from "2".
    const senderUserId = `${(at % 40) + 2}`;
    const place = { conversationType: "private", targetId: senderUserId, senderUserId, title: "" } as const;
    const message = { ...place, messageUId: `${senderUserId}.${at}`, sentTime: at, objectName: "RC:TxtMsg" };
    tell({ log: [{ seq: 8 + at, message: { ...message, content: { type: "text", content } } }] });
  }
  const read = () => heard.flatMap(({ type, message }) => (type === "onReceived" ? (message as Received).message.content : []));
  await expect.poll(() => read().map(({ content }) => content)).toEqual(words);
  expect(steps).toBeLessThan(5);
});
