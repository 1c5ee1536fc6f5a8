import { isStartSettled, mayMoveOrder } from "../../../wire/orderSteps";
import type { ChatOrder, OrderSide } from "../../../wire/orders";
import { api } from "../../server/api";
import { now, unixNow } from "../../world/clock";
import { persistentTimers } from "../../world/persistentTimers";
import { announceOrderChange, registerOrderListener } from "./announceOrderChange";
import { infoOf, mayRate } from "./infoOf";
import { isOpenState } from "./orderDeadlines";
import { findOrder, mustActOnOrder, type Order, ordersBetween, sideOf } from "./orders";

function inChat(order: Order, by: OrderSide): ChatOrder {
  const { id, to, uid, ispay, iscomplete, version, begin_time, num, money, _gift, _display } = infoOf(order, by);
  return {
    id,
    to,
    uid,
    ispay,
    iscomplete,
    version,
    begin_time,
    num: `${num}`,
    money: `${money}`,
    _gift,
    vote: Number(mayRate(order, by)),
    godsr: mayMoveOrder(order, "companion", "service_god"),
    skill: { icon: _display.icon, name: _display.pname, type: _display.type },
  };
}

const isHeld = ({ isPaid, state }: Order) => isPaid && isOpenState(state);

/** How long before its start an accepted order counts as the next one, in seconds. */
const soon = 3600;
const isLater = ({ state, begin }: Order) => state !== "sent" && !isStartSettled(state) && begin > unixNow() + soon;

const approaches = persistentTimers<number>("orderApproaches", (id) => {
  const order = findOrder(id);
  if (order && isHeld(order)) announceOrderChange(order, false); // makes open chats load their order again
});
registerOrderListener((order) => {
  if (isLater(order)) approaches.set(order.id, (order.begin - soon) * 1000 - now());
});

/** Whether this side has to act on the order's page. The buyer agrees to the start in a card of the chat instead. */
const waitsFor = (by: OrderSide, order: Order) => mustActOnOrder(by, order) && order.state !== "service_god";

/**
 * Conditions for the order that is shown above a chat, the most important first. If no order meets any, clients show an offer.
 */
const ranks: ((order: Order, by: OrderSide) => boolean)[] = [
  (order, by) => isHeld(order) && !isLater(order) && waitsFor(by, order),
  (order) => isHeld(order) && !isLater(order),
  isHeld,
  mayRate,
  ({ state }) => isOpenState(state),
];

api("order/getChatOrders", ({ me, form: { type, targetId } }) => {
  const sideIn = (order: Order) => sideOf(me, order) ?? "buyer";
  const orders = type === "private" ? ordersBetween(me, targetId) : [];
  const [order] = ranks.flatMap((fits) => orders.find((order) => fits(order, sideIn(order))) ?? []);
  return order ? { status: 1, state: order.state, data: inChat(order, sideIn(order)) } : { status: -1, state: "", data: [] };
});
