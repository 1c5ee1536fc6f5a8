/*
 * Undefined and null fail the check for a string, and the empty token is refused before any rules
 * are asked.
 */
import { expect, test } from "vitest";
import "../areas/call/agoraApi";
import "../areas/room/voiceListenersOf";
import { isValidVoiceToken } from "./voice";

test("nobody joins a voice channel without a token, whether it exists or not", () => {
  for (const token of [undefined, null, ""]) expect(isValidVoiceToken(token as never, "100000007", 5)).toBe(false);
});
