import { mayStep } from "../../../wire/orderSteps";
import type { ChatOrder } from "./barApi";

type Standing = Pick<ChatOrder, "by" | "state" | "isPaid" | "version" | "mayRate" | "mayBeginAgain">;

const words = {
  buyer: ["refund", "appeal", "service_complete"],
  companion: ["reject", "accept", "service_god", "refund_reject", "refund_accept"],
} as const;

export type Act = "evaluate" | (typeof words)[ChatOrder["by"]][number];

/** Whether its service may begin, its buyer answers in a card. And without money there is none to give back. */
function isOffered(order: Standing, word: Exclude<Act, "evaluate">) {
  const { by, state, isPaid, version, mayBeginAgain } = order;
  if (!mayStep(order, by, word)) return false;
  if (word === "service_complete") return state !== "service_god";
  if (word === "service_god") return state !== "service_reject" || mayBeginAgain;
  return isPaid || (word === "accept" && version > 0);
}

/** The next steps of an order, a refusal first. The order's own page offers more. */
export function actsFor(order: Standing): Act[] {
  const steps = words[order.by].filter((word) => isOffered(order, word));
  const mayRate = order.mayRate && order.isPaid;
  return mayRate && (order.by === "companion" || !steps.length) ? ["evaluate"] : steps;
}

/** What is paid in gifts has no room for them beside its steps, which stand in a row of their own. */
export const hasTwoRows = (order: Standing) => order.version > 0 && actsFor(order).length > 0;

/** Its buyer adds gifts to it as long as it goes on. */
export const mayAdd = (order: Standing) =>
  order.by === "buyer" && order.version > 0 && (order.state === "sent" || mayStep(order, "buyer", "service_complete"));
