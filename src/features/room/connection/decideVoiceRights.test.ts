/*
 * Checks which role, mute state and turn flag decideVoiceRights returns for a voice state, a seat
 * and the room's rules. The shared constants describe voice states and serve both as the state
 * before and as the expected result. Each row is laid over neutral defaults, so it can leave out
 * what it does not change.
 */
import { expect, test } from "vitest";
import { decideVoiceRights } from "./decideVoiceRights";

const listener = { role: 2, muted: true, isTurn: false } as const;
const speaker = { role: 1, muted: false, isTurn: false } as const;
const silent = { role: 1, muted: true, isTurn: false } as const;
const onTurn = { role: 1, muted: false, isTurn: true } as const;
/**
 * Differs from silent only in isTurn, which decides when mayTalk is true: muted && (isTurn ||
 * startsMuted) keeps this one muted, but opens the microphone for silent.
 */
const hushed = { role: 1, muted: true, isTurn: true } as const;
const seat = { forbidden: false };
/**
 * mayTalk is undefined because false would mute a seated user.
 */
const room = { byHand: false, mode: "auto", mayTalk: undefined, startsMuted: false } as const;

test.each([
  ["sitting down opens the microphone", { ...listener, seat }, speaker],
  ["sitting down does not open the microphone where people queue", { ...listener, seat, mode: "lock" }, silent],
  ["sitting down on a silenced seat does not open the microphone", { ...listener, seat: { forbidden: true } }, silent],
  ["a user who returns to his seat stays muted", { ...listener, seat, startsMuted: true }, silent],
  ["a user who returns to his seat in his turn stays muted", { ...listener, seat, startsMuted: true, mayTalk: true }, hushed],
  ["a seat that is silenced silences its speaker", { ...speaker, seat: { forbidden: true } }, silent],
  ["a speaker stays muted when his seat is no longer silenced", { ...silent, seat }, silent],
  ["a speaker who mutes himself stays muted", { ...silent, seat, mode: "lock" }, silent],
  ["a user without a seat listens", { ...speaker, seat: undefined }, listener],
  ["a game mutes a player when it is not his turn", { ...speaker, seat, mayTalk: false }, silent],
  ["a player can speak in his turn, even on a silenced seat", { ...silent, seat: { forbidden: true }, mayTalk: true }, onTurn],
  ["a player can mute himself in his turn", { ...hushed, seat, mayTalk: true }, hushed],
  ["a player who returns to his turn stays muted", { ...silent, seat, mayTalk: true, startsMuted: true }, hushed],
  ["a player is muted after his turn", { ...onTurn, seat }, silent],
  ["the host apart from the seats keeps his own choice", { ...speaker, seat: undefined, byHand: true }, speaker],
] as const)("%s", (_, asked, wish) => {
  // The row is spread last, otherwise the defaults would undo values such as startsMuted: true.
  expect(decideVoiceRights({ ...room, ...asked })).toEqual(wish);
});
