import { mayStep } from "../../../wire/orderSteps";
import type { EndState, NextState, OpenState, OrderSide, OrderState } from "../../../wire/orders";
import { accounts } from "../../world/accounts";
import { alarms } from "../../world/alarms";
import { now } from "../../world/clock";
import { Refusal } from "../../world/Refusal";
import { countOrder } from "../companions/ratings";
import { skillOf } from "../companions/services";
import { skills } from "../companions/skills";
import { giveBack, payOut } from "../pay/held";
import { findOrder, isSeenBy, keepOrder, type Order } from "./orders";
import { tellOf } from "./tellOf";

type Mover = OrderSide | "house";

const hour = 3_600_000;
const day = 24 * hour;

/** What becomes of an order of which nobody says anything for so long: no money is held for ever. */
const silence: Record<OpenState, [ms: number, then: NextState]> = {
  sent: [day, "timeout"],
  accept: [day, "timeout"],
  service_god: [hour / 2, "service_time"],
  service_reject: [day, "timeout"],
  service_accept: [day, "service_complete"],
  service_time: [day, "service_complete"],
  refund: [2 * day, "refund_accept"],
  refund_reject: [2 * day, "service_complete"],
  appeal: [day, "refund_accept"],
};

/** Whose money it is at the end. */
const ends: Record<EndState, "buyer" | "companion"> = {
  cancel: "buyer",
  timeout: "buyer",
  reject: "buyer",
  refund_accept: "buyer",
  service_complete: "companion",
};

export const isOpen = (state: OrderState): state is OpenState => !Object.hasOwn(ends, state);

const silent = alarms<number>("orderSilence", (id) => {
  const order = findOrder(id);
  if (order && isOpen(order.state)) moveOrder("house", order, silence[order.state][1]);
});

const early: readonly OrderState[] = ["accept", "service_god", "service_reject"];

/** From now on its state has its time. Before an order begins nobody has to say anything, also where its companion asks earlier. */
export function watch({ id, state, begin, lasts }: Order) {
  if (!isOpen(state)) return silent.clear(id);
  const isServed = state === "service_accept" || state === "service_time";
  const waits = early.includes(state) ? Math.max(0, begin * 1000 - now()) : 0;
  silent.set(id, waits + ((isServed && lasts) || silence[state][0]));
}

export const purseOf = ({ id }: Pick<Order, "id">) => `order ${id}`;

function settle(order: Order, state: EndState) {
  const [buyer, companion] = [accounts.get(order.buyer), accounts.get(order.companion)];
  const skill = skills.get(skillOf(order.way))?.name ?? "";
  const isDone = ends[state] === "companion";
  if (isDone && companion) payOut(purseOf(order), companion, `${buyer?.name}的${skill}邀约`, undefined, "order");
  else giveBack(purseOf(order), `${companion?.name}的${skill}邀约退款`);
  if (order.isPaid) countOrder(order.companion, order.way, order.buyer, isDone);
}

/** Brings an order to another state, with its money, and tells both sides. The house may do so from every open state. */
export function moveOrder(by: Mover, { id }: Pick<Order, "id">, state: NextState, reason = ""): Order {
  const order = findOrder(id);
  const may = order && isOpen(order.state) && (by === "house" || (mayStep(order, by, state) && isSeenBy(by, order)));
  if (!may) throw new Refusal("订单状态已变化，请刷新后再试");
  const moved = keepOrder({ ...order, state, reason: reason || order.reason });
  if (!isOpen(state)) settle(moved, state);
  watch(moved);
  tellOf(moved);
  return moved;
}
