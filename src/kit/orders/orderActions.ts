import { mayMoveOrder } from "../../../wire/orderSteps";
import type { Order } from "./Order";

/** The fields of an order on which its next steps depend. */
export type OrderProgress = Pick<Order, "by" | "state" | "isPaid" | "version" | "mayRate">;

const words = {
  buyer: ["refund", "appeal", "service_complete"],
  companion: ["reject", "accept", "service_god", "refund_reject", "refund_accept"],
} as const;

export type ChatOrderAction = "evaluate" | (typeof words)[Order["by"]][number];
export type PageOrderAction = "pay" | Exclude<ChatOrderAction, "refund_reject">;

/** Whether an order that is paid by the unit waits for its money. The companion sees it only afterwards. */
export const isAwaitingPayment = ({ state, isPaid, version }: Pick<Order, "state" | "isPaid" | "version">) =>
  state === "sent" && !isPaid && version <= 0;

/** The steps that the service accepts now, a refusal first. A buyer rates only once no step is left. */
function actsFor(order: OrderProgress): ChatOrderAction[] {
  const { by, mayRate } = order;
  const steps = words[by].filter((word) => mayMoveOrder(order, by, word));
  return mayRate && (by === "companion" || !steps.length) ? ["evaluate"] : steps;
}

/** Buttons on the order's page. Without "refund_reject", as the dialog for a refund can also refuse it. */
export const orderActionsOnPage = (order: OrderProgress): PageOrderAction[] =>
  order.by === "buyer" && isAwaitingPayment(order) ? ["pay"] : actsFor(order).filter((act) => act !== "refund_reject");

interface InChat extends OrderProgress {
  /** Whether the companion may ask to begin again after the buyer has refused. */
  mayBeginAgain: boolean;
}

/** Buttons above a chat. If the companion wants to begin, the buyer answers in a card of the chat instead. */
export const orderActionsInChat = (order: InChat): ChatOrderAction[] =>
  actsFor(order).filter((act) => {
    if (act === "service_complete") return order.state !== "service_god";
    return act !== "service_god" || order.state !== "service_reject" || order.mayBeginAgain;
  });

const decided: readonly OrderProgress["state"][] = ["service_complete", "refund_accept", "appeal"];
/** Whether the rating opens automatically above a chat. Not while a side has to decide, as it would cover the buttons. */
export const shouldOpenRating = ({ state, mayRate }: Pick<OrderProgress, "state" | "mayRate">) =>
  mayRate && decided.includes(state);
