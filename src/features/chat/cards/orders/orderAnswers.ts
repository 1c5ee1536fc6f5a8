import { action, observable } from "mobx";
import type { Order } from "../../../../kit/orders/Order";
import { loadOrder, moveOrder } from "../../../../kit/orders/ordersApi";
import { keepAnswer } from "../../../../link/im/keepAnswer";
import type { MessageContent } from "../../../../link/im/MessageContent";

/** The last answers of this run of the app, with when their questions came, for all cards that ask about the same order. */
const answers = observable.map<number, { state: Order["state"]; sentTime: number }>();

export interface Verdict {
  /** 0: nothing to say. 1: the user is asked. 2: he has answered. */
  result: number;
  ok: boolean;
}

/** Who was refused may ask anew: an answer holds for its own question and for those before it. */
export function verdictOn(order: number, { sentTime, messageDirection }: MessageContent): Verdict {
  if (messageDirection !== "RECEIVE") return { result: 0, ok: false };
  const answer = answers.get(order);
  const state = answer && sentTime <= answer.sentTime ? answer.state : "service_god";
  if (state === "service_accept" || state === "service_reject") return { result: 2, ok: state === "service_accept" };
  return { result: state === "service_god" ? 1 : 0, ok: false };
}

/** All cards of the order show what became of the question. This one keeps it, also when its chat was left meanwhile. */
async function take(message: MessageContent, order: number, state: Order["state"]) {
  action(() => answers.set(order, { state, sentTime: message.sentTime }))();
  const { ok, result } = verdictOn(order, message);
  if (result !== 1) await keepAnswer(message.messageId, { ok, result });
}

export const decide = async (message: MessageContent, order: number, accepts: boolean) =>
  take(message, order, await moveOrder(order, accepts ? "service_accept" : "service_reject"));

/** It may have been answered on another phone, and an order also begins or ends without an answer. */
export async function learnAnswer(message: MessageContent, order: number) {
  const { state } = await loadOrder(order, "detail");
  if (state !== "service_god" && verdictOn(order, message).result === 1) await take(message, order, state);
}
