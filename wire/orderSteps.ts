import type { NextState, OpenState, OrderSide, OrderState } from "./orders";

/** What an order's next step depends on. */
export interface Standing {
  /** "unknown": it is newer than the asker. */
  state: OrderState | "unknown";
  isPaid: boolean;
  /** Above 0: it is paid as gifts, and its companion knows of it before. */
  version: number;
}

interface Step {
  by: OrderSide | "house";
  /** The usual one stands first. */
  from: readonly OpenState[];
  /** There must be money to speak of, or both must know of it. */
  wants?: "money" | "partner";
}

/** Who may bring an order where, and from which states. The service lets nobody do anything else, and a phone offers nothing else. */
export const steps: Record<NextState, Step> = {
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

const early: readonly Standing["state"][] = ["sent", "accept", "service_god", "service_reject"];
/** Both sides have agreed that its service begins. */
export const hasBegun = (state: Standing["state"]) => !early.includes(state);

const off: readonly Standing["state"][] = ["cancel", "timeout", "reject", "refund_accept"];
/** It ended without its service: nobody owes anything for it, and what was paid is back. */
export const isOff = (state: Standing["state"]) => off.includes(state);

export function mayStep({ state, isPaid, version }: Standing, side: OrderSide, to: NextState): boolean {
  const { by, from, wants } = steps[to];
  const isKnown = isPaid || version > 0;
  return by === side && from.some((open) => open === state) && (isPaid || wants !== "money") && (isKnown || wants !== "partner");
}
