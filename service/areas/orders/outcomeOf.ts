import type { OpenState, OrderState } from "../../../wire/orders";
import { truncateText } from "../../../wire/truncateText";
import { nameOf } from "../../world/accounts";
import { quoteUserText } from "../../world/quoteUserText";
import { beijingTimeText } from "../../world/times";
import { isOpenState, orderDeadlines } from "./orderDeadlines";
import type { Order } from "./orders";

interface Facts {
  buyer: string;
  companion: string;
  sum: string;
  /** The text that says what the companion gets. */
  pay: string;
  /** Whether the buyer has not opened the app since it was his turn. */
  isUnseen: boolean;
}

/** What happens to an open order if nobody acts in time. `outcomeOf` puts the deadline before this text. */
const ahead: Record<OpenState, (facts: Facts) => string> = {
  sent: ({ companion, sum }) => `${companion}没有接受的话，${sum}自动退回`,
  accept: ({ sum }) => `没有开始的话，${sum}自动退回`,
  service_god: ({ buyer }) => `${buyer}没有答复的话，邀约自动开始`,
  service_reject: ({ sum }) => `没有开始的话，${sum}自动退回`,
  service_accept: ({ buyer, pay }) => `${buyer}没有申请退款的话，${pay}`,
  service_time: ({ buyer, sum, pay, isUnseen }) =>
    isUnseen ? `${buyer}没有上线的话，${sum}自动退回` : `${buyer}没有申请退款的话，${pay}`,
  refund: ({ companion, sum }) => `${companion}没有处理的话，${sum}自动退回`,
  refund_reject: ({ buyer, pay, isUnseen }) =>
    isUnseen ? `${buyer}可以申诉，没有上线的话由平台处理` : `${buyer}没有申诉的话，${pay}`,
  appeal: ({ sum }) => `平台没有处理的话，${sum}自动退回`,
};

/** Why the service ended an order. */
const ended: { [State in OrderState]?: (facts: Facts, isBack: boolean) => string } = {
  sent: ({ companion }) => `${companion}没有接受邀约`,
  service_accept: () => "邀约已自动完成",
  service_time: ({ buyer }, isBack) => (isBack ? `${buyer}一直没有上线` : "邀约已自动完成"),
  refund: ({ companion }) => `${companion}没有处理退款申请`,
  refund_reject: ({ buyer }) => `${buyer}没有申诉`,
  appeal: (_, isBack) => (isBack ? "平台同意退款" : "平台没有同意退款"), // does not mention the buyer's appeal, as there may be none
};

/**
 * How an order's money will be settled and when, or how the service has settled it. Empty if a user ended the order.
 * `isBrief`: shortens names, so that the text fits into a phone's notification.
 */
export function outcomeOf(order: Order, isBrief = false): string {
  const { state, money, isPaid, isGiven, houseFrom } = order;
  if (!isPaid || !money || isGiven) return "";
  const called = (uid: number) => quoteUserText(truncateText(nameOf(uid), isBrief ? 6 : Number.POSITIVE_INFINITY, "…"));
  const [buyer, companion, sum] = [called(order.buyer), called(order.companion), `${money / 100}元`];
  const facts = {
    buyer,
    companion,
    sum,
    pay: isBrief ? `自动付款${sum}` : `${sum}自动付给${companion}`,
    isUnseen: orderDeadlines.isUnseen(order),
  };
  if (isOpenState(state)) return `${beijingTimeText(orderDeadlines.endOf(order))}前${ahead[state](facts)}`;
  if (!houseFrom) return "";
  const isBack = state !== "service_complete";
  const why = ended[houseFrom]?.(facts, isBack) ?? "邀约没有开始";
  return `${why}，${facts.sum}已${isBack ? "退回给" : "付给"}${isBack ? facts.buyer : facts.companion}`;
}
