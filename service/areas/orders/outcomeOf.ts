import type { OpenState, OrderState } from "../../../wire/orders";
import { accounts } from "../../world/accounts";
import { quoted } from "../../world/quoted";
import { dayAndHour } from "../../world/times";
import type { Order } from "./orders";
import { isOpen, silence } from "./silence";

interface Facts {
  buyer: string;
  companion: string;
  sum: string;
  /** Its buyer has not looked since he was asked. */
  isUnseen: boolean;
}

/** What nobody's word will bring, after the time before which it can be said. */
const ahead: Record<OpenState, (facts: Facts) => string> = {
  sent: ({ companion, sum }) => `${companion}没有接受的话，${sum}自动退回`,
  accept: ({ sum }) => `没有开始的话，${sum}自动退回`,
  service_god: ({ buyer }) => `${buyer}没有答复的话，邀约自动开始`,
  service_reject: ({ sum }) => `没有开始的话，${sum}自动退回`,
  service_accept: ({ buyer, companion, sum }) => `${buyer}可以申请退款，到时${sum}自动付给${companion}`,
  service_time: ({ buyer, companion, sum, isUnseen }) =>
    isUnseen ? `${buyer}没有出现的话，${sum}自动退回` : `${buyer}可以申请退款，到时${sum}自动付给${companion}`,
  refund: ({ companion, sum }) => `${companion}没有处理的话，${sum}自动退回`,
  refund_reject: ({ buyer, companion, sum, isUnseen }) =>
    isUnseen ? `${buyer}可以申诉，没有出现的话由平台处理` : `${buyer}可以申诉，到时${sum}自动付给${companion}`,
  appeal: ({ sum }) => `平台没有处理的话，${sum}自动退回`,
};

/** Why the house ended it. */
const ended: { [State in OrderState]?: (facts: Facts, isBack: boolean) => string } = {
  sent: ({ companion }) => `${companion}没有接受邀约`,
  service_accept: () => "邀约已自动完成",
  service_time: ({ buyer }, isBack) => (isBack ? `${buyer}一直没有出现` : "邀约已自动完成"),
  refund: ({ companion }) => `${companion}没有处理退款申请`,
  refund_reject: ({ buyer }) => `${buyer}没有申诉`,
  appeal: (_, isBack) => (isBack ? "平台同意退款" : "平台没有同意退款"), // nobody may have appealed
};

const nameOf = (uid: number) => quoted(accounts.get(uid)?.name);

/** What becomes of an order's money by itself, and when, or what the house has made of it. Empty where somebody else has ended it. */
export function outcomeOf(order: Order): string {
  const { state, money, isPaid, isGiven, houseFrom } = order;
  if (!isPaid || !money || isGiven) return "";
  const facts = {
    buyer: nameOf(order.buyer),
    companion: nameOf(order.companion),
    sum: `${money / 100}元`,
    isUnseen: silence.isUnseen(order),
  };
  if (isOpen(state)) return `${dayAndHour(silence.endOf(order))}前${ahead[state](facts)}`;
  if (!houseFrom) return "";
  const isBack = state !== "service_complete";
  const why = ended[houseFrom]?.(facts, isBack) ?? "邀约没有开始";
  return `${why}，${facts.sum}已${isBack ? "退回给" : "付给"}${isBack ? facts.buyer : facts.companion}`;
}
