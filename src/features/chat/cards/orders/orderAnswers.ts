import { action, observable } from "mobx";
import { eventCenter } from "../../../../base/events";
import { answerOrder } from "../cardsApi";

declare module "../../../../base/events" {
  interface EventMap {
    /** An order has another state: whoever shows orders asks anew. */
    "Order.Change": undefined;
  }
}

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

export async function decide(order: number, accepts: boolean) {
  const state = await answerOrder(order, accepts);
  action(() => states.set(order, state))();
  eventCenter.emit("Order.Change");
}
