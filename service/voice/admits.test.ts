/*
 * Expects refusal of an undefined, null or empty token, with two modules imported only for their
 * effects.
 */
import { expect, test } from "vitest";
import "../areas/call/agoraApi";
import "../areas/room/voice";
import { admits } from "./voice";

test("without a token nobody comes into a voice channel, whether it is there or not", () => {
  for (const token of [undefined, null, ""]) expect(admits(token as never, "100000007", 5)).toBe(false);
});
