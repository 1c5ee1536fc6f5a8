import type { OrderExtra } from "../../../wire/cards";
import type { OrderSide, OrderState } from "../../../wire/orders";
import { accountRelations } from "../../world/accountRelations";
import { accounts, isAppUser } from "../../world/accounts";
import { quoteUserText } from "../../world/quoteUserText";
import { numberToSerial } from "../../world/serials";
import { beijingTimeText } from "../../world/times";
import { sendCommand, sendMessage } from "../chat/messages";
import { noteWritten } from "../chat/written";
import { skillCidOfService } from "../companions/services";
import { skills } from "../companions/skills";
import { notifyOrderSide } from "./notifyOrderSide";
import { isOpenState } from "./orderDeadlines";
import { isSeenBy, type Order } from "./orders";
import { outcomeOf } from "./outcomeOf";
import { deadlineTextOf, tellInChat } from "./tellInChat";

/** Notices of an order's new state, for each side that did not cause it. "%" is the name of the other side. */
const words: Partial<Record<OrderState, { [Side in OrderSide]?: string }>> = {
  sent: { companion: "%向你发起了邀约" },
  accept: { buyer: "%已接受邀约" },
  reject: { buyer: "%暂时无法赴约" },
  cancel: { companion: "%已取消邀约" },
  timeout: { buyer: "邀约已过期", companion: "邀约已过期" },
  service_accept: { buyer: "%已开始服务" },
  service_time: { buyer: "%已开始服务" },
  service_complete: { buyer: "服务已完成", companion: "服务已完成" },
  refund: { companion: "%申请退款" },
  refund_accept: { buyer: "已退款", companion: "已退款" },
  refund_reject: { buyer: "%拒绝了退款申请" },
};

/** The notice of an order given as a present: the companion gets it already paid. */
const given: typeof words.sent = { companion: "%送了你一单" };

/** The notice for one side. Includes the deadline if one side has blocked the other, as their chat then gets no messages. */
function noticeFor(order: Order, to: OrderSide): string {
  const { state, isGiven, buyer, companion } = order;
  const text = (isGiven ? given : words[state])?.[to];
  const other = quoteUserText(accounts.get(to === "buyer" ? companion : buyer)?.name);
  const step = text && ((!isOpenState(state) && outcomeOf(order)) || text.replace("%", () => other));
  return [step, accountRelations.isEitherBlocked(buyer, companion) && deadlineTextOf(order)].filter(Boolean).join("，");
}

/** Sends the companion's question whether he may begin, as a card in the chat. */
function ask({ id, buyer, companion, way, begin }: Order) {
  const skill = quoteUserText(skills.get(skillCidOfService(way))?.name);
  const content = `我上号啦，约好的${skill}（${beijingTimeText(begin * 1000)}）现在开始，可以吗？`;
  const extra: OrderExtra = { type: "order", id: numberToSerial(id), dialog: 1 };
  sendMessage(companion, buyer, { content, extra: JSON.stringify(extra) });
}

/** Makes both sides known to each other, so that their chat is not one between strangers. */
function acquaint({ buyer, companion }: Order) {
  noteWritten(buyer, companion);
  noteWritten(companion, buyer);
}

const hearers: ((order: Order) => void)[] = [];
/** Called for each change of an order, also if both sides are simulated. */
export const registerOrderListener = (listener: (order: Order) => void) => void hearers.push(listener);

/**
 * Tells the phones of both sides that an order has changed. If `isNews`, the side that did not cause the change also gets a
 * notice.
 */
export function announceOrderChange(order: Order, isNews = true) {
  for (const listener of hearers) listener(order);
  if (order.isPaid) acquaint(order);
  if (order.state === "service_god" && isNews) ask(order);
  if (isNews && isSeenBy("companion", order)) tellInChat(order);
  for (const side of ["buyer", "companion"] as const) {
    if (!isSeenBy(side, order) || !isAppUser(order[side])) continue;
    sendCommand(order[side], "order.state", {});
    const text = isNews && noticeFor(order, side);
    if (text) notifyOrderSide(order, side, text);
  }
}
