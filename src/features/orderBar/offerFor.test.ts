/*
 * Checks offerFor row by row: each row changes a few fields of a base standing and names the offer
 * that must come out.
 */
import { expect, test } from "vitest";
import { offerFor } from "./offerFor";

const now = 1_800_000_000_000;
/**
 * A 0 means never closed, which makes an offer due at once.
 */
const never = { Friend: 0, Order: 0, Gift: 0, Defend: 0 };
const stranger = { follows: false, guards: false, hasSkill: true, closed: never, now, isReview: false };
const friend = { ...stranger, follows: true };
/**
 * Both sides of the limit: exactly 259,200,000 ms after closing, the offer still stays away,
 * because offerFor compares with ">". One millisecond more brings it back.
 */
const [threeDays, longer] = [now - 259_200_000, now - 259_200_001];

test.each([
  ["who does not follow is asked to", stranger, "Friend"],
  ["but never again", { ...stranger, closed: { ...never, Friend: 1 } }, "Order"],
  ["a friend is offered the skill that he looked at", friend, "Order"],
  ["or a gift", { ...friend, hasSkill: false }, "Gift"],
  ["what was closed stays away for three days", { ...friend, closed: { ...never, Order: threeDays } }, "Gift"],
  ["and then it is back", { ...friend, closed: { ...never, Order: longer } }, "Order"],
  ["who has closed the gift may still guard", { ...friend, hasSkill: false, closed: { ...never, Gift: now } }, "Defend"],
  ["once", { ...friend, hasSkill: false, guards: true, closed: { ...never, Gift: now } }, undefined],
  ["not in review", { ...friend, hasSkill: false, isReview: true, closed: { ...never, Gift: now } }, undefined],
  ["nor a stranger", { ...stranger, hasSkill: false, closed: { ...never, Friend: 1, Gift: now } }, undefined],
] as const)("%s", (_, standing, offer) => expect(offerFor(standing)).toBe(offer));
