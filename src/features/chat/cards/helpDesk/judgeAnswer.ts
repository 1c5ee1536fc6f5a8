import { keepAnswer } from "../../../../link/im/keepAnswer";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { loadVote, voteOnAnswer } from "../cardsApi";

/** The user may have judged on another device. */
export async function learnVote({ messageId, messageUId }: MessageContent) {
  const ok = await loadVote(messageUId);
  if (ok) await keepAnswer(messageId, { ok });
}

export async function judgeAnswer({ messageId, messageUId }: MessageContent, sid: string, isGood: boolean) {
  await voteOnAnswer(messageUId, sid, isGood);
  await keepAnswer(messageId, { ok: isGood ? "yes" : "no" });
}
