import { expect, test } from "vitest";
import { AgoraDestoryReason } from "../../../wire/voice";
import { accounts } from "../../world/accounts";
import { shiftClock } from "../../world/clock";
import { mail } from "../chat/mail";
import { calls } from "./calls";

test("two who call each other at once are in one call", () => {
  const [ann, ben, mia] = [accounts.create().uid, accounts.create().uid, accounts.create().uid];
  const { channelName, tokens } = calls.open(ann, ben);
  expect(calls.open(ben, ann)).toEqual({ channelName, tokens: tokens.toReversed() });
  expect(calls.open(ann, ben)).toEqual({ channelName, tokens }); // her page was loaded anew
  expect(calls.open(mia, ann).channelName).not.toBe(channelName);
  calls.end(channelName, ben, "Reject");
  expect(calls.open(ann, ben).channelName).not.toBe(channelName);
});

test("whoever is refused again and again cannot ring on for ever", () => {
  const [ann, foe] = [accounts.create().uid, accounts.create().uid];
  const ring = () => calls.end(calls.open(foe, ann).channelName, ann, "Reject");
  for (let times = 0; times < 5; times++) ring();
  expect(ring).toThrow("呼叫太频繁了");
  expect(calls.open(ann, foe).channelName).toBeTruthy();
  shiftClock(10 * 60_000);
  ring();
});

test.each([
  ["the caller gives up", 0, AgoraDestoryReason.Cancel],
  ["nobody answers there", 1, AgoraDestoryReason.Timeout],
])("after %s the other one hears what is true for him", (_, by, reason) => {
  const uids = [accounts.create().uid, accounts.create().uid] as const;
  const { channelName } = calls.open(...uids);
  calls.end(channelName, uids[by] as number, "Timeout");
  const { log } = mail.news(uids[1 - by] as number, 0, 10_000);
  expect(log).toMatchObject([{ message: { content: { data: JSON.stringify({ channelName, reason }) } } }]);
});
