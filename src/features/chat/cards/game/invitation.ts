import type { GameExtra } from "../../../../../wire/cards";
import type { UnknownFields } from "../../../../../wire/replies";
import { toInt } from "../../../../base/read";
import { extraOf, messageKindOf } from "../../../../link/im/cards";
import { Im } from "../../../../link/im/Im";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { saveMessageAnswer } from "../../../../link/im/saveMessageAnswer";
import { answerInvitation } from "../cardsApi";

/** An invitation stands for so many seconds. */
export const invitationSeconds = 60;

/** 0: open. 1: too late. 2: declined. 3: accepted. An answer holds for ever. */
export function invitationStateOf({ state, time }: UnknownFields<GameExtra & { state: number }>, now: number): number {
  if (toInt(state) > 0) return toInt(state);
  return now - toInt(time) > invitationSeconds ? 1 : 0;
}

const keepState = (message: MessageContent, state: number, messageId = message.messageId) =>
  saveMessageAnswer(messageId, { ...extraOf(message), state });

export interface InvitationAnswer {
  /** Of the invitation. */
  rid: string;
  state: number;
}

/** Writes into the invitation what became of it, once for each notice. */
export async function applyInvitationAnswer(notice: MessageContent, { rid, state }: InvitationAnswer) {
  const near = await Im.getHistoryMessages("private", notice.targetId, notice.messageId, 100);
  const invitation = near.find((message) => extraOf(message).rid === rid);
  if (invitation && messageKindOf(invitation) === "game") await keepState(invitation, state);
  await saveMessageAnswer(notice.messageId, { isHeard: true });
}

/** What counts is what the service makes of the answer. */
export async function respondToInvitation(message: MessageContent, token: string, accepts: boolean) {
  const { messageId, state } = await answerInvitation(message.messageId, token, accepts);
  await keepState(message, state, messageId || message.messageId);
}
