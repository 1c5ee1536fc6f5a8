/*
 * Tests what clients may send, recall and confirm as read, by calling the rules directly and then
 * looking into the message log. Most tests get fresh accounts from `two`, so limits used up in one
 * do not touch the next. Time is moved by hand, since pace, floods and receipts depend on it.
 * Where a test needs a message that the rules might refuse, it uses `sendMessage`, which checks
 * nothing.
 */
import { expect, test, vi } from "vitest";
import type { ImContent } from "../../../wire/im";
import { accountRelations } from "../../world/accountRelations";
import { accounts } from "../../world/accounts";
import { now, shiftClock } from "../../world/clock";
import { storedFile, storeFile } from "../../world/files";
import { groups } from "./groups";
import { messageLog } from "./messageLog";
import { sendMessage } from "./messages";
import { acceptMessage, type ImRefusal, noteSeen, recallMessage } from "./rules";

/** Two users and a group. `write` sends from one to the other or to the group, and returns the error code or 0. */
function two(ben = accounts.create()) {
  const ann = accounts.create();
  const group = groups.put({ id: groups.newId("group"), name: "晚风", owner: ann.uid }).id;
  let count = 0;
  const write = (content: ImContent, to?: number) => {
    // `checkPace` counts the messages of the last 1000 ms and refuses the sixth. With a second
    // between writes it never steps in, so a refusal comes from the rule under test.
    shiftClock(1000);
    const [conversationType, targetId] = to ? (["group", `${to}`] as const) : (["private", `${ben.uid}`] as const);
    try {
      // The id must begin with the sender's uid and a dot, and the count keeps it new: a repeated
      // id is ignored without an error and would pass here as accepted.
      acceptMessage(ann, { messageUId: `${ann.uid}.${++count}`, conversationType, targetId, content });
      return 0;
    } catch (error) {
      return (error as ImRefusal).code;
    }
  };
  /** How many of the longest texts are accepted before a refusal. */
  const flood = (to?: number) => {
    let sent = 0;
    // Each text has 5000 characters of three bytes, so it counts as 15,000 bytes, the frame of 400
    // and a little JSON. Only a refusal ends the loop.
    while (!write({ type: "text", content: "晚".repeat(5000) }, to)) sent++;
    return sent;
  };
  return { ann, ben, group, write, flood };
}

// Length is counted in characters. The picture does no harm, because `cleanContent` drops the
// `thumb` of a text before the bytes are counted. The long `extra` has 5002 characters with its
// quotes, two too many.
test.each([
  ["normal text", { content: "在吗" }, 0],
  ["no text", {}, 30016],
  ["only invisible characters", { content: " \u200b\u3164\u2800 \n" }, 30016],
  ["the longest text", { content: "晚".repeat(5000) }, 0],
  ["a text that is too long", { content: "晚".repeat(5001) }, 30016],
  ["a picture, which is dropped", { content: "在吗", thumb: `data:image/png,${"A".repeat(200_000)}` }, 0],
  ["an `extra` that is too long", { content: "在吗", extra: `"${"A".repeat(5000)}"` }, 30016],
])("a text message with %s is accepted or refused", (_, content, code) => {
  expect(two().write({ type: "text", ...content })).toBe(code);
});

test("a picture keeps its thumbnail only if it is a small JPEG", () => {
  const { ben, write } = two();
  const jpeg = (size: string) => `data:image/jpeg;base64,/9j/4AAQSkZJRgABAQAAAQABAAD/wAALC${size}BAREA/9k=`;
  const [small, vast] = [jpeg("AC0APA"), jpeg("D6APoA")]; // 240 × 180 and 16000 × 16000 pixels
  const thumbs = [
    small,
    vast,
    "data:image/jpeg;base64,/9j/0AAP/8AACwg+gD6AAQERAP/AAAsIALQA8AEBEQD/2Q==", // hides its size from simple parsers
    "data:image/svg+xml,<svg/>",
    "data:image/jpeg;base64,iVBORw0KGgo=",
    "data:image/jpeg;base64,/9j/4AAQ",
  ];
  // A bad thumbnail is no reason to refuse: the message is accepted without that field, so only
  // the log shows the difference.
  for (const thumb of thumbs) expect(write({ type: "image", thumb })).toBe(0);
  const { log } = messageLog.past(ben.uid, 10_000);
  const arrived = log.map((entry) => "message" in entry && entry.message.content.thumb);
  expect(arrived).toEqual([small, ...Array(5).fill(undefined)]);
});

test("unread messages are limited: most for strangers, and until the reader has looked", () => {
  const { ann, ben, group, write, flood } = two();
  expect(flood()).toBe(16);
  expect(write({ type: "text", content: "在吗" })).toBe(0); // room for a few short messages is left
  // Even a look that confirms nothing (`upTo` and `receipt` are 0) reaches `messageFloods.endFor`,
  // which gives Ann her full room again.
  noteSeen(ben, { conversationType: "private", targetId: `${ann.uid}`, upTo: 0, receipt: 0 });
  expect(flood()).toBe(16);
  // The reader has to follow the writer, not the other way round.
  accountRelations.follow(ben.uid, ann.uid);
  expect(flood()).toBeGreaterThan(200);

  expect(flood(group)).toBe(69);
  // In a group no look of a reader makes room, but time does: a minute brings back two long texts,
  // not all 69.
  shiftClock(60_000);
  expect(flood(group)).toBe(2);
});

test("many strangers share one limit, and each can still send a greeting", () => {
  const ben = accounts.create();
  const floods = Array.from({ length: 8 }, () => two(ben).flood());
  // The first four get their full 16, which makes 64 texts. The fifth finds room for only 3, and
  // later ones still get 2 each.
  expect(floods).toEqual([16, 16, 16, 16, 3, 2, 2, 2]);
  expect(two(ben).write({ type: "text", content: "你好" })).toBe(0);
  const friend = two(ben);
  accountRelations.follow(ben.uid, friend.ann.uid);
  expect(friend.flood()).toBeGreaterThan(200);
});

test("a writer gets one receipt a second, however many the reader sends", async () => {
  vi.useFakeTimers();
  const { ann, ben } = two();
  sendMessage(ann.uid, ben.uid, "你好");
  const told: number[] = [];
  messageLog.onEntry((hears, entry) => {
    if ("receipt" in entry && hears(ann.uid)) told.push(entry.receipt.time);
  });
  const begin = now();
  // The fake clock stands still in this loop. The first receipt goes out at once, the other 1599
  // wait as one, of which `sendReceipt` keeps the newest time. They lie at most 1599 ms ahead,
  // within the minute that `noteSeen` allows.
  for (let at = 0; at < 1600; at++) {
    noteSeen(ben, { conversationType: "private", targetId: `${ann.uid}`, upTo: 0, receipt: begin + at });
  }
  await vi.advanceTimersByTimeAsync(5000);
  // Comes before the check, so that a failing one leaves no fake timers to later tests.
  vi.useRealTimers();
  expect(told).toEqual([begin, begin + 1599]);
});

test("a user can recall his own texts, but no envelope, order or notice", () => {
  const { ann, ben } = two();
  const recall = (content: ImContent | string) => {
    const { messageUId } = sendMessage(ann.uid, ben.uid, content);
    try {
      recallMessage(ann, messageUId);
      // A recalled message stays in the log under its old id, but with another object name.
      return messageLog.get(messageUId)?.objectName;
    } catch (error) {
      return (error as ImRefusal).code;
    }
  };
  const card = (type: string) => ({ content: "[红包]", extra: JSON.stringify({ type, id: 1 }) });
  expect(recall("说错了")).toBe("RC:RcNtf");
  const deeds = [{ type: "info", content: "10元已付给「小北」" }, card("package"), card("group-package"), card("order")];
  // Each message is new and Ann's own, so the refusal is not `tooLate` but comes from
  // `isUnrecallable`.
  expect(deeds.map(recall)).toEqual(deeds.map(() => 30016));
});

test("a recording cannot be sent as a picture", async () => {
  const { ann, ben, write } = two();
  await storeFile("im/film.mp4", "audio/mp4", new Uint8Array(1), ann.uid);
  await storeFile("im/face.webp", "image/webp", new Uint8Array(1), ann.uid);
  // The files are swapped on purpose. `media` goes by the stored type, not by the field or the
  // file name, so neither path is kept.
  write({ type: "image", imageUrl: "/storage/im/film.mp4", uri: "/storage/im/face.webp" });
  const entry = messageLog.past(ben.uid, 10_000).log.at(-1);
  expect(entry && "message" in entry && entry.message.content).not.toMatchObject({ imageUrl: expect.anything() });
});

test("recalling a picture deletes its file, unless another user uploaded it", async () => {
  const { ann, write } = two();
  const recall = async (by: number) => {
    const path = `im/of-${by}.webp`;
    await storeFile(path, "image/webp", new Uint8Array(1), by);
    write({ type: "image", imageUrl: `/storage/${path}` });
    const { log } = messageLog.past(ann.uid, 10_000);
    const last = log.at(-1);
    recallMessage(ann, last && "message" in last ? last.message.messageUId : "");
    return storedFile(path);
  };
  expect(await recall(ann.uid)).toBeUndefined();
  // Ann may recall her message here too, but the file belongs to somebody else and stays.
  expect(await recall(accounts.create().uid)).toBeDefined();
});
