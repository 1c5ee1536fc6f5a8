import type { NextState, OpenState, OrderSide, OrderState } from "./orders";

/** The facts that decide which steps an order may take. */
export interface OrderStepFacts {
  /** "unknown": a state that this client does not know yet. */
  state: OrderState | "unknown";
  isPaid: boolean;
  /** Above 0: the order is paid as gifts, and its companion sees it before the payment. */
  version: number;
}

interface Step {
  by: OrderSide | "house";
  /** The states from which the step is possible, the usual one first. */
  from: readonly OpenState[];
  /** "money": only for a paid order. "partner": only for one that the companion can see. */
  wants?: "money" | "partner";
}

/** The sides that may move an order to each state, and the states before it. The service refuses all else. */
export const orderTransitions: Record<NextState, Step> = {
  accept: { by: "companion", from: ["sent"], wants: "partner" },
  reject: { by: "companion", from: ["sent"], wants: "money" },
  cancel: { by: "buyer", from: ["sent", "accept", "service_god", "service_reject"], wants: "partner" },
  timeout: { by: "house", from: ["sent", "accept", "service_reject", "service_time"] },
  service_god: { by: "companion", from: ["accept", "service_reject"] },
  service_accept: { by: "buyer", from: ["service_god"] },
  service_reject: { by: "buyer", from: ["service_god"] },
  service_time: { by: "house", from: ["service_god"] },
  service_complete: {
    by: "buyer",
    from: ["service_accept", "service_time", "accept", "service_god", "service_reject", "refund_reject"],
  },
  refund: { by: "buyer", from: ["service_accept", "service_time"], wants: "money" },
  refund_accept: { by: "companion", from: ["refund"], wants: "money" },
  refund_reject: { by: "companion", from: ["refund"], wants: "money" },
  appeal: { by: "buyer", from: ["refund_reject"], wants: "money" },
};

const early: readonly OrderStepFacts["state"][] = ["sent", "accept", "service_god", "service_reject"];
/** Whether the request to begin is settled: the service has begun, or the order has ended. */
export const isStartSettled = (state: OrderStepFacts["state"]) => !early.includes(state);

const off: readonly OrderStepFacts["state"][] = ["cancel", "timeout", "reject", "refund_accept"];
/** Whether an order ended without its service: nothing is owed, and payments were returned. */
export const isCalledOff = (state: OrderStepFacts["state"]) => off.includes(state);

export function mayMoveOrder({ state, isPaid, version }: OrderStepFacts, side: OrderSide, to: NextState): boolean {
  const { by, from, wants } = orderTransitions[to];
  const isKnown = isPaid || version > 0;
  return by === side && from.some((open) => open === state) && (isPaid || wants !== "money") && (isKnown || wants !== "partner");
}
