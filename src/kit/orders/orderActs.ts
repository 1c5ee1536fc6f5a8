import { mayStep } from "../../../wire/orderSteps";
import type { Order } from "./Order";

/** What the next steps of an order depend on. */
export type OrderProgress = Pick<Order, "by" | "state" | "isPaid" | "version" | "mayRate">;

const words = {
  buyer: ["refund", "appeal", "service_complete"],
  companion: ["reject", "accept", "service_god", "refund_reject", "refund_accept"],
} as const;

export type ChatOrderAction = "evaluate" | (typeof words)[Order["by"]][number];
export type PageOrderAction = "pay" | Exclude<ChatOrderAction, "refund_reject">;

/** What is paid by the unit waits for its money: its companion knows nothing of it before. */
export const awaitsMoney = ({ state, isPaid, version }: Pick<Order, "state" | "isPaid" | "version">) =>
  state === "sent" && !isPaid && version <= 0;

/** What the service would do now, a refusal first. Its buyer says how it was once nothing else is left to do. */
function actsFor(order: OrderProgress): ChatOrderAction[] {
  const { by, mayRate } = order;
  const steps = words[by].filter((word) => mayStep(order, by, word));
  return mayRate && (by === "companion" || !steps.length) ? ["evaluate"] : steps;
}

/** At the foot of its own page. The dialog in which money is given back also refuses that. */
export const orderActionsOnPage = (order: OrderProgress): PageOrderAction[] =>
  order.by === "buyer" && awaitsMoney(order) ? ["pay"] : actsFor(order).filter((act) => act !== "refund_reject");

interface InChat extends OrderProgress {
  /** Its companion may say once more that he begins. */
  mayBeginAgain: boolean;
}

/** Above a chat, where its buyer answers in a card whether its service may begin. All else is a tap away, on its page. */
export const orderActionsInChat = (order: InChat): ChatOrderAction[] =>
  actsFor(order).filter((act) => {
    if (act === "service_complete") return order.state !== "service_god";
    return act !== "service_god" || order.state !== "service_reject" || order.mayBeginAgain;
  });

const decided: readonly OrderProgress["state"][] = ["service_complete", "refund_accept", "appeal"];
/** Above a chat the question how it was comes by itself once neither side has anything left to decide: it would cover that. */
export const asksForRating = ({ state, mayRate }: Pick<OrderProgress, "state" | "mayRate">) => mayRate && decided.includes(state);
