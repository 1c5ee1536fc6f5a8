/*
 * Sends a rating to the server or fetches it from there, and stores it in the message as `ok`,
 * where the card finds it.
 */
import type { MessageContent } from "../../../../link/im/MessageContent";
import { saveMessageAnswer } from "../../../../link/im/saveMessageAnswer";
import { loadVote, voteOnAnswer } from "../cardsApi";

/** Loads the rating, which the user may have given on another device. */
export async function refreshVote({ messageId, messageUId }: MessageContent) {
  const ok = await loadVote(messageUId);
  if (ok) await saveMessageAnswer(messageId, { ok });
}

export async function judgeAnswer({ messageId, messageUId }: MessageContent, sid: string, isGood: boolean) {
  // The vote goes first: if it fails, nothing is stored and the user can answer again.
  await voteOnAnswer(messageUId, sid, isGood);
  await saveMessageAnswer(messageId, { ok: isGood ? "yes" : "no" });
}
