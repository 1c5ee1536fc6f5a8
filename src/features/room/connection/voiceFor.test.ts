/*
 * Checks voiceFor against a table of situations. Each row starts from one of the voice states
 * below, adds what has changed about the seat, the game or the room, and names the state that must
 * come out. The rows cover sitting down, silenced seats, a game's turns and a host who acts by
 * hand.
 */
import { expect, test } from "vitest";
import { voiceFor } from "./voiceFor";

const listener = { role: 2, muted: true, isTurn: false } as const;
const speaker = { role: 1, muted: false, isTurn: false } as const;
const silent = { role: 1, muted: true, isTurn: false } as const;
const onTurn = { role: 1, muted: false, isTurn: true } as const;
const hushed = { role: 1, muted: true, isTurn: true } as const;
const seat = { forbidden: false };
/**
 * The defaults under every row: no game decides, and the seat is newly taken.
 */
const room = { byHand: false, mode: "auto", mayTalk: undefined, isFound: false } as const;

// A row's wish holds all three rights, so an isTurn that stays set by mistake fails too.
test.each([
  ["sitting down opens the microphone", { ...listener, seat }, speaker],
  ["but not where people queue", { ...listener, seat, mode: "lock" }, silent],
  ["nor on a silenced seat", { ...listener, seat: { forbidden: true } }, silent],
  ["nor on a seat that one finds", { ...listener, seat, isFound: true }, silent],
  ["also in his turn", { ...listener, seat, isFound: true, mayTalk: true }, hushed],
  ["a seat that is silenced silences its speaker", { ...speaker, seat: { forbidden: true } }, silent],
  ["and is not opened when that ends", { ...silent, seat }, silent],
  ["who mutes himself stays muted", { ...silent, seat, mode: "lock" }, silent],
  ["without a seat one listens", { ...speaker, seat: undefined }, listener],
  ["a game silences who is not on turn", { ...speaker, seat, mayTalk: false }, silent],
  ["and opens who is, even on a silenced seat", { ...silent, seat: { forbidden: true }, mayTalk: true }, onTurn],
  ["a turn opens once: he may close his microphone in his turn", { ...hushed, seat, mayTalk: true }, hushed],
  ["a turn that one finds opens nothing", { ...silent, seat, mayTalk: true, isFound: true }, hushed],
  ["nobody stays on air after his turn", { ...onTurn, seat }, silent],
  ["the host apart from the seats does it by hand", { ...speaker, seat: undefined, byHand: true }, speaker],
] as const)("%s", (_, asked, wish) => {
  // The row is spread last, so its mode, mayTalk, isFound or byHand replaces the default.
  expect(voiceFor({ ...room, ...asked })).toEqual(wish);
});
