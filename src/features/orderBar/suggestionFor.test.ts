/*
 * Checks suggestionFor row by row: each row changes a few fields of a base standing and names the
 * suggestion that must come out.
 */
import { expect, test } from "vitest";
import { suggestionFor } from "./suggestionFor";

const now = 1_800_000_000_000;
const never = { Friend: 0, Order: 0, Gift: 0, Defend: 0 };
/**
 * With hasSkill set, "Order" comes before "Gift", so the rows about gifts and guarding have to
 * turn it off.
 */
const stranger = { follows: false, guards: false, hasSkill: true, closed: never, now, isReview: false };
const friend = { ...stranger, follows: true };
/**
 * The first time is exactly the limit and still counts as closed, the second is one millisecond
 * past it and is due again.
 */
const [threeDays, longer] = [now - 259_200_000, now - 259_200_001];

// "Gift" is checked before "Defend", so the rows about guarding close the gift at now. Otherwise
// they would all end in "Gift".
test.each([
  ["a user who does not follow the other is asked to", stranger, "Friend"],
  ["a user who has closed that is never asked to follow again", { ...stranger, closed: { ...never, Friend: 1 } }, "Order"],
  ["a follower is offered the skill that he looked at", friend, "Order"],
  ["a follower who looked at no skill is offered a gift", { ...friend, hasSkill: false }, "Gift"],
  ["a closed suggestion stays away for three days", { ...friend, closed: { ...never, Order: threeDays } }, "Gift"],
  ["a closed suggestion is back after three days", { ...friend, closed: { ...never, Order: longer } }, "Order"],
  ["a follower who closed the gift is asked to guard", { ...friend, hasSkill: false, closed: { ...never, Gift: now } }, "Defend"],
  ["a guard is not asked again", { ...friend, hasSkill: false, guards: true, closed: { ...never, Gift: now } }, undefined],
  ["no reviewer is asked to guard", { ...friend, hasSkill: false, isReview: true, closed: { ...never, Gift: now } }, undefined],
  ["a stranger is not asked to guard", { ...stranger, hasSkill: false, closed: { ...never, Friend: 1, Gift: now } }, undefined],
] as const)("%s", (_, standing, offer) => expect(suggestionFor(standing)).toBe(offer));
