import type { GameExtra } from "../../../../../wire/cards";
import type { Words } from "../../../../../wire/replies";
import { toInt } from "../../../../base/read";
import { extraOf, kindOf } from "../../../../link/im/cards";
import { Im } from "../../../../link/im/Im";
import { keepAnswer } from "../../../../link/im/keepAnswer";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { answerInvitation } from "../cardsApi";

/** An invitation stands for so many seconds. */
export const patience = 60;

/** 0: open. 1: too late. 2: declined. 3: accepted. An answer holds for ever. */
export function stateOf({ state, time }: Words<GameExtra & { state: number }>, now: number): number {
  if (toInt(state) > 0) return toInt(state);
  return now - toInt(time) > patience ? 1 : 0;
}

const keepState = (message: MessageContent, state: number, messageId = message.messageId) =>
  keepAnswer(messageId, { ...extraOf(message), state });

export interface Response {
  /** Of the invitation. */
  rid: string;
  state: number;
}

/** Writes into the invitation what became of it, once for each notice. */
export async function turnInvitation(notice: MessageContent, { rid, state }: Response) {
  const near = await Im.getHistoryMessages("private", notice.targetId, notice.messageId, 100);
  const invitation = near.find((message) => extraOf(message).rid === rid);
  if (invitation && kindOf(invitation) === "game") await keepState(invitation, state);
  await keepAnswer(notice.messageId, { isHeard: true });
}

/** What counts is what the service makes of the answer. */
export async function settleInvitation(message: MessageContent, token: string, accepts: boolean) {
  const { messageId, state } = await answerInvitation(message.messageId, token, accepts);
  await keepState(message, state, messageId || message.messageId);
}
