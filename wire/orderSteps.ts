import type { OpenState, OrderSide, OrderState } from "./orders";

/** What an order's next step depends on. */
export interface Standing {
  state: string;
  isPaid: boolean;
  /** Above 0: it is paid as gifts, and its companion knows of it before. */
  version: number;
}

interface Step {
  by: OrderSide | "house";
  /** The usual one stands first. */
  from: readonly OpenState[];
  /** There must be money to give back, or somebody who knows of it. */
  wants?: "money" | "partner";
}

/** Who may bring an order where, and from which states. The service lets nobody do anything else, and a phone offers nothing else. */
export const steps: Record<Exclude<OrderState, "sent">, Step> = {
  accept: { by: "companion", from: ["sent"] },
  reject: { by: "companion", from: ["sent"], wants: "money" },
  cancel: { by: "buyer", from: ["sent", "accept", "service_god", "service_reject"], wants: "partner" },
  timeout: { by: "house", from: ["sent", "accept", "service_reject"] },
  service_god: { by: "companion", from: ["accept", "service_reject"] },
  service_accept: { by: "buyer", from: ["service_god"] },
  service_reject: { by: "buyer", from: ["service_god"] },
  service_time: { by: "house", from: ["service_god"] },
  service_complete: {
    by: "buyer",
    from: ["service_accept", "service_time", "accept", "service_god", "service_reject", "refund_reject"],
  },
  refund: { by: "buyer", from: ["service_accept", "service_time"], wants: "money" },
  refund_accept: { by: "companion", from: ["refund"] },
  refund_reject: { by: "companion", from: ["refund"] },
  appeal: { by: "buyer", from: ["refund_reject"] },
};

/** Both sides have agreed that its service begins. */
export const hasBegun = (state: string) => !["sent", "accept", "service_god", "service_reject"].includes(state);

export const isStep = (word: string): word is keyof typeof steps => Object.hasOwn(steps, word);

export function mayStep({ state, isPaid, version }: Standing, side: OrderSide, to: string): boolean {
  if (!isStep(to)) return false;
  const { by, from, wants } = steps[to];
  const isKnown = isPaid || version > 0;
  return by === side && from.includes(state as OpenState) && (isPaid || wants !== "money") && (isKnown || wants !== "partner");
}
