import { action, observable } from "mobx";
import { moveOrder } from "../../../../kit/orders/ordersApi";
import { keepAnswer } from "../../../../link/im/keepAnswer";
import type { MessageContent } from "../../../../link/im/MessageContent";

/** What this run of the app knows of orders, for all cards that ask about the same one. */
const states = observable.map<number, string>();

export interface Verdict {
  /** 0: nothing to say. 1: the user is asked. 2: he has answered. */
  result: number;
  ok: boolean;
}

export function verdictOn(order: number): Verdict {
  const state = states.get(order) ?? "service_god";
  if (state === "service_accept" || state === "service_reject") return { result: 2, ok: state === "service_accept" };
  return { result: state === "service_god" ? 1 : 0, ok: false };
}

/** All cards of the order show what the service made of the answer. This one keeps it, also when its chat was left meanwhile. */
export async function decide({ messageId }: MessageContent, order: number, accepts: boolean) {
  const state = await moveOrder(order, accepts ? "service_accept" : "service_reject");
  action(() => states.set(order, state))();
  const { ok, result } = verdictOn(order);
  if (result === 2) await keepAnswer(messageId, { ok, result });
}
