import type { OrderInfoExtra } from "../../../wire/cards";
import { orderTransitions } from "../../../wire/orderSteps";
import type { OrderSide, OrderState } from "../../../wire/orders";
import { accountRelations } from "../../world/accountRelations";
import { isAppUser, nameOf } from "../../world/accounts";
import { quoteUserText } from "../../world/quoteUserText";
import { numberToSerial } from "../../world/serials";
import { sendMessage } from "../chat/messages";
import { skillCidOfService } from "../companions/services";
import { skills } from "../companions/skills";
import { notifyOrderSide } from "./notifyOrderSide";
import { isOpenState } from "./orderDeadlines";
import { mustActOnOrder, type Order } from "./orders";
import { outcomeOf } from "./outcomeOf";

interface Facts {
  buyer: string;
  companion: string;
  skill: string;
  /** "33元", or empty if nothing was paid. */
  sum: string;
  /** "：" and the reason, or empty. */
  why: string;
}

/** Chat messages by an order's new state. Both sides read the same text, so it names the user who acted. */
const lines: Record<Exclude<OrderState, "service_god">, (facts: Facts) => string> = {
  sent: ({ buyer }) => `${buyer}发起了邀约，点击查看`,
  accept: ({ companion }) => `${companion}接受了邀约`,
  reject: ({ companion, why, sum }) => `${companion}拒绝了邀约${why}${sum && `，${sum}已退回`}`,
  cancel: ({ buyer, why, sum }) => `${buyer}取消了邀约${why}${sum && `，${sum}已退回`}`,
  timeout: ({ sum }) => `邀约已过期${sum && `，${sum}已退回`}`,
  service_accept: ({ buyer }) => `${buyer}同意开始，邀约进行中`,
  service_reject: ({ buyer }) => `${buyer}想稍后再开始`,
  service_time: () => "邀约已自动开始",
  service_complete: ({ companion, sum }) => `邀约已完成${sum && `，${sum}已支付给${companion}`}`,
  refund: ({ buyer, sum, why }) => `${buyer}申请退款${sum}${why}`,
  refund_accept: ({ buyer, sum }) => `${sum}已退款给${buyer}`,
  refund_reject: ({ companion }) => `${companion}拒绝了退款`,
  appeal: ({ buyer }) => `${buyer}提出申诉，等待平台处理`,
};

const given = ({ buyer, companion, skill, sum }: Facts) => `${buyer}送给${companion}一单${skill}，${sum}已支付`;

function factsOf({ buyer, companion, way, reason, money, isPaid }: Order): Facts {
  return {
    buyer: quoteUserText(nameOf(buyer)),
    companion: quoteUserText(nameOf(companion)),
    skill: skills.get(skillCidOfService(way))?.name ?? "",
    sum: isPaid && money > 0 ? `${money / 100}元` : "",
    why: reason && `：${quoteUserText(reason.split(":").filter(Boolean).join("，"))}`,
  };
}

function doerOf({ state, isGiven }: Order): OrderSide {
  return isGiven || state === "sent" || orderTransitions[state].by === "buyer" ? "buyer" : "companion";
}

/** Writes a message into the chat of buyer and companion. It links to the order, and the other phone gives an alert. */
function say({ id, buyer, companion, state }: Order, by: OrderSide, content: string) {
  if ((!isAppUser(buyer) && !isAppUser(companion)) || accountRelations.isEitherBlocked(buyer, companion)) return;
  const extra: OrderInfoExtra = { type: "order", id: numberToSerial(id), state };
  const [from, to] = by === "buyer" ? [buyer, companion] : [companion, buyer];
  sendMessage(from, to, { type: "info", content, extra: JSON.stringify(extra) });
}

/** The text for the order's new state. Empty if the companion asks to begin, as a card in the chat says so. */
function stepOf(order: Order, facts: Facts): string {
  const { state, isGiven, houseFrom } = order;
  if (state === "service_god") return "";
  if (isGiven) return given(facts);
  if (state === "appeal" && houseFrom) return `${facts.buyer}一直没有上线，由平台处理`;
  return (!isOpenState(state) && outcomeOf(order)) || lines[state](facts);
}

/** States whose deadline moves money. Both sides read when that happens. */
const waited: readonly OrderState[] = ["service_god", "service_accept", "service_time", "refund", "refund_reject"];
export const deadlineTextOf = (order: Order) => (waited.includes(order.state) ? outcomeOf(order) : "");

/** Writes into the chat what has changed in an order, or how it was `rated`. */
export function tellInChat(order: Order, rated?: { by: OrderSide; stars: number }) {
  const facts = factsOf(order);
  if (rated) return say(order, rated.by, `${facts[rated.by]}评价了邀约：${rated.stars}星`);
  for (const line of [stepOf(order, facts), deadlineTextOf(order)]) {
    if (line) say(order, doerOf(order), line);
  }
}

/** Tells the companion whether an order that he already knows of is paid. */
export function tellPayment(order: Order) {
  const { buyer, sum } = factsOf(order);
  say(order, "buyer", order.isPaid ? `${buyer}已支付${sum}` : `${buyer}还没有支付，点击查看`);
}

/** Reminds both sides of a deadline: in their chat, or by notices if one has blocked the other. */
export function remindOfDeadline(order: Order) {
  const outcome = outcomeOf(order, true);
  if (!outcome) return;
  const line = `提醒：${outcome}`;
  if (!accountRelations.isEitherBlocked(order.buyer, order.companion))
    return say(order, mustActOnOrder("companion", order) ? "buyer" : "companion", line);
  for (const side of ["buyer", "companion"] as const) if (isAppUser(order[side])) notifyOrderSide(order, side, line);
}
