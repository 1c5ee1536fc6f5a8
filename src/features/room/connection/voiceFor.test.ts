import { expect, test } from "vitest";
import { voiceFor } from "./voiceFor";

const listener = { role: 2, muted: true } as const;
const speaker = { role: 1, muted: false } as const;
const silent = { role: 1, muted: true } as const;
const seat = { forbidden: false };
const room = { byHand: false, mode: "auto", mayTalk: undefined, isPlaying: false, touched: true } as const;

test.each([
  ["sitting down opens the microphone", { ...listener, seat }, speaker],
  ["but not where people queue", { ...listener, seat, mode: "lock" }, silent],
  ["nor on a silenced seat", { ...listener, seat: { forbidden: true } }, silent],
  ["a seat that is silenced silences its speaker", { ...speaker, seat: { forbidden: true } }, silent],
  ["and is not opened when that ends", { ...silent, seat }, silent],
  ["who mutes himself stays muted", { ...silent, seat, mode: "lock" }, silent],
  ["without a seat one listens", { ...speaker, seat: undefined }, listener],
  ["a game silences who is not on turn", { ...speaker, seat, mayTalk: false }, silent],
  ["and opens who is, even on a silenced seat", { ...silent, seat: { forbidden: true }, mayTalk: true }, speaker],
  ["who comes back to his running game is silent", { ...listener, seat, isPlaying: true }, silent],
  ["who was led onto a seat by a link is silent", { ...listener, seat, touched: false }, silent],
  ["also where his game would open him", { ...listener, seat, mayTalk: true, touched: false }, silent],
  ["the host apart from the seats does it by hand", { ...speaker, seat: undefined, byHand: true }, speaker],
] as const)("%s", (_, asked, wish) => {
  expect(voiceFor({ ...room, ...asked })).toEqual(wish);
});
