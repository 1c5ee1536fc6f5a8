/*
 * Tests calls between two users, both directly on `calls` and through the endpoints that importing
 * `agoraApi` registers. Nobody really joins a voice channel: `calls.came` reports arrivals, the
 * mocked `hasListeners` tells whether somebody is still there, and `shiftClock` replaces waiting.
 * Each test creates its own users, so calls and limits of one do not count in another.
 */
import { expect, test, vi } from "vitest";
import { AgoraDestoryReason, type CallChannel } from "../../../wire/voice";
import { createTestUser } from "../../server/testClient";
import { hasListeners } from "../../voice/voice";
import { accountRelations } from "../../world/accountRelations";
import { accounts } from "../../world/accounts";
import { shiftClock } from "../../world/clock";
import { messageLog } from "../chat/messageLog";
import { noteWritten } from "../chat/written";
import "./agoraApi";
import { calls } from "./calls";

// Only `hasListeners` is replaced; the rest of the voice module stays real. Unless a test says
// otherwise, each channel counts as deserted.
vi.mock("../../voice/voice", async (load) => ({ ...(await load<object>()), hasListeners: vi.fn(() => false) }));

test("two users who call each other at once are in one call", () => {
  const [ann, ben, mia] = [accounts.create().uid, accounts.create().uid, accounts.create().uid];
  const { channelName, tokens } = calls.open(ann, ben);
  // Tokens come in the order of the arguments, so the same call opened from the other side has
  // them reversed.
  expect(calls.open(ben, ann)).toEqual({ channelName, tokens: tokens.toReversed() });
  expect(calls.open(ann, ben)).toEqual({ channelName, tokens }); // a caller who reloads gets the same call
  expect(calls.open(mia, ann).channelName).not.toBe(channelName);
  calls.end(channelName, ben, "Reject");
  expect(calls.open(ann, ben).channelName).not.toBe(channelName);
});

test("a call that both started is announced once, and both get the same duration", async () => {
  const [ann, ben] = [createTestUser({ strangers: true }), createTestUser({ strangers: true })];
  const ask = (who: typeof ann, path: string, form: Record<string, string>) => who.ask(path, new URLSearchParams(form));
  const call = async (who: typeof ann, whom: typeof ann) => {
    const form = { version: "1", type: "private", targetId: `${whom.me.uid}`, conn: "phone" };
    return (await ask(who, "agora/channel", form)) as { data: CallChannel; extra?: object };
  };
  const first = await call(ann, ben);
  const second = await call(ben, ann);
  const { channelName } = first.data;
  expect([!!first.extra, second.extra, second.data.channelName]).toEqual([true, undefined, channelName]);

  expect(calls.admits("", channelName, ann.me.uid)).toBe(false);
  // The duration runs from the moment when both are there. Ann comes at 0 s, Ben at 9 s, and both
  // leave at 70 s, which makes 61. Counting from Ann's first arrival would give 70, and from her
  // second one 0.
  calls.came(channelName, ann.me.uid);
  shiftClock(9000);
  calls.came(channelName, ben.me.uid);
  shiftClock(61_000);
  calls.came(channelName, ann.me.uid); // she joins again after a lost connection
  const leave = async (who: typeof ann) => (await ask(who, "agora/leavel", { channelName, reason: "1" })).data;
  const reports = [await leave(ben), await leave(ben), await leave(ann)]; // Ben reports twice, and Ann after a reconnect
  expect(reports).toEqual([{ duration: 61 }, { duration: 61 }, { duration: 61 }]);
  const { log } = messageLog.news(ann.me.uid, 0, 10_000);
  // The call's data is a JSON string inside the log entry, so stringifying the log escapes its
  // quotes once more.
  expect(JSON.stringify(log)).toContain(String.raw`\"duration\":61`);
});

test("a caller who is rejected again and again is refused", () => {
  const [ann, foe] = [accounts.create().uid, accounts.create().uid];
  const ring = () => calls.end(calls.open(foe, ann).channelName, ann, "Reject");
  for (let times = 0; times < 5; times++) ring();
  expect(ring).toThrow("呼叫太频繁了");
  // The limit holds for one direction only: Ann can still call the user whose calls she rejected.
  expect(calls.open(ann, foe).channelName).toBeTruthy();
  shiftClock(10 * 60_000);
  // Ten minutes later the same caller gets through again. A refusal would throw here and fail the
  // test.
  ring();
});

test("a user returns to an answered call while the other one is there. After both have left, each new call rings", () => {
  const [ann, ben] = [accounts.create().uid, accounts.create().uid];
  // Twelve rounds make six calls in each direction, one more than the five after which a rejected
  // caller is refused. Answered calls must therefore not count towards that limit.
  for (let times = 0; times < 12; times++) {
    const [caller, peer] = times % 2 ? [ann, ben] : [ben, ann];
    const { channelName } = calls.open(caller, peer);
    expect(calls.rings(channelName, peer)).toBe(true);
    for (const uid of [caller, peer]) calls.came(channelName, uid);
    vi.mocked(hasListeners).mockImplementation((name) => name === channelName);
    expect(calls.open(peer, caller).channelName).toBe(channelName);
    // Nobody ends the call explicitly. The empty channel alone must make the next round's call
    // ring as a new one.
    vi.mocked(hasListeners).mockReturnValue(false);
  }
});

test("calls by strangers share one limit, which friends do not count for", () => {
  const people = Array.from({ length: 8 }, () => accounts.create().uid);
  const [ann = 0, friend = 0, known = 0, late = 0, ...strangers] = people;
  accountRelations.follow(ann, friend);
  noteWritten(ann, known);
  const ring = (caller: number) => calls.end(calls.open(caller, ann).channelName, ann, "Reject");
  // Four strangers and `late` make five rejected calls. The next one by `late` is refused although
  // it is only his second, so the limit cannot be his own.
  for (const stranger of [...strangers, late]) ring(stranger);
  expect(() => ring(late)).toThrow("陌生人");
  for (const caller of [friend, known]) ring(caller);
});

// `by` is the index in `uids` of the user who ends the call: 0 the caller, 1 the called one. Both
// report `Timeout`, and only the reason that reaches the other one differs.
test.each([
  ["the caller gives up", 0, AgoraDestoryReason.Cancel],
  ["the called user does not answer", 1, AgoraDestoryReason.Timeout],
])("when %s, the other one gets the reason that fits him", (_, by, reason) => {
  const uids = [accounts.create().uid, accounts.create().uid] as const;
  const { channelName } = calls.open(...uids);
  calls.end(channelName, uids[by] as number, "Timeout");
  const { log } = messageLog.news(uids[1 - by] as number, 0, 10_000);
  // The array must match in length too, so the other user gets exactly one message. `data` is
  // compared as text, which makes the order of its keys matter.
  expect(log).toMatchObject([{ message: { content: { data: JSON.stringify({ channelName, reason }) } } }]);
});
