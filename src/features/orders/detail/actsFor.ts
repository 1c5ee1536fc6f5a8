import { mayStep } from "../../../../wire/orderSteps";
import type { Order } from "../../../kit/orders/Order";

type Standing = Pick<Order, "by" | "state" | "isPaid" | "version" | "isServed" | "isRated">;

const words = {
  buyer: ["refund", "appeal", "service_complete"],
  companion: ["reject", "accept", "service_god"],
} as const;

export type Act = "pay" | "evaluate" | "refund_accept" | (typeof words)[Order["by"]][number];

export const mayRate = ({ isServed, isPaid, isRated }: Standing) => isServed && isPaid && !isRated;

/** What stands at the foot of an order: what the service would do now, a refusal first. */
export function actsFor(order: Standing): Act[] {
  const { by, state, isPaid, version } = order;
  if (mayRate(order)) return ["evaluate"];
  if (by === "buyer" && state === "sent" && !isPaid && version <= 0) return ["pay"];
  if (mayStep(order, by, "refund_accept")) return ["refund_accept"]; // its dialog also refuses
  return words[by].filter((word) => mayStep(order, by, word));
}

export const mayCancel = (order: Standing) => mayStep(order, order.by, "cancel");
