import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { shiftClock } from "../../world/clock";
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
