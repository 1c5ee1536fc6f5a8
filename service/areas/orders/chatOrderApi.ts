import { mayStep } from "../../../wire/orderSteps";
import type { ChatOrder, OrderSide } from "../../../wire/orders";
import { api } from "../../server/api";
import type { Account } from "../../world/accounts";
import { infoOf, mayRate } from "./infoOf";
import { type Order, ordersBetween, sideOf } from "./orders";
import { isOpen } from "./silence";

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
    godsr: mayStep(order, "companion", "service_god"),
    skill: { icon: _display.icon, name: _display.pname, type: _display.type },
  };
}

/** What is over gives its place to offers. */
const isCurrent = (order: Order, me: Account) => isOpen(order.state) || mayRate(order, sideOf(me, order) ?? "buyer");

api("order/getChatOrders", ({ me, form: { type, targetId } }) => {
  const order = type === "private" && ordersBetween(me, targetId).find((order) => isCurrent(order, me));
  if (!order) return { status: -1, state: "", data: [] };
  return { status: 1, state: order.state, data: inChat(order, sideOf(me, order) ?? "buyer") };
});
