import type { GameExtra } from "../../../../../wire/cards";
import type { UnknownFields } from "../../../../../wire/replies";
import { toInt } from "../../../../base/read";
import { extraOf, messageKindOf } from "../../../../link/im/cards";
import { Im } from "../../../../link/im/Im";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { saveMessageAnswer } from "../../../../link/im/saveMessageAnswer";
import { answerInvitation } from "../cardsApi";

/** How long an invitation can be accepted. */
export const invitationSeconds = 60;

/** The state of an invitation. 0: open. 1: expired. 2: declined. 3: accepted. An answered one never expires. */
export function invitationStateOf({ state, time }: UnknownFields<GameExtra & { state: number }>, now: number): number {
  if (toInt(state) > 0) return toInt(state);
  return now - toInt(time) > invitationSeconds ? 1 : 0;
}

const keepState = (message: MessageContent, state: number, messageId = message.messageId) =>
  saveMessageAnswer(messageId, { ...extraOf(message), state });

export interface InvitationAnswer {
  /** The id of the invitation. */
  rid: string;
  state: number;
}

/** Stores the answer in the invitation that the notice is about, once per notice. */
export async function applyInvitationAnswer(notice: MessageContent, { rid, state }: InvitationAnswer) {
  const near = await Im.getHistoryMessages("private", notice.targetId, notice.messageId, 100);
  const invitation = near.find((message) => extraOf(message).rid === rid);
  if (invitation && messageKindOf(invitation) === "game") await keepState(invitation, state);
  await saveMessageAnswer(notice.messageId, { isHeard: true });
}

/** Sends the user's answer, and stores the state that the service gives the invitation. */
export async function respondToInvitation(message: MessageContent, token: string, accepts: boolean) {
  const { messageId, state } = await answerInvitation(message.messageId, token, accepts);
  await keepState(message, state, messageId || message.messageId);
}
