import { mayMoveOrder } from "../../../wire/orderSteps";
import type { EndState, NextState, OrderSide } from "../../../wire/orders";
import { accounts } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { countOrder } from "../companions/ratings";
import { skillCidOfService } from "../companions/services";
import { skills } from "../companions/skills";
import { refundEscrow, releaseEscrow } from "../pay/escrow";
import { announceOrderChange } from "./announceOrderChange";
import { isOpenState, orderDeadlines } from "./orderDeadlines";
import { findOrder, isSeenBy, type Order, saveOrder } from "./orders";
import { remindOfDeadline } from "./tellInChat";

type Mover = OrderSide | "house";

/** The side that gets the money, by the order's final state. */
const ends: Record<EndState, "buyer" | "companion"> = {
  cancel: "buyer",
  timeout: "buyer",
  reject: "buyer",
  refund_accept: "buyer",
  service_complete: "companion",
};

export const escrowKeyOf = ({ id }: Pick<Order, "id">) => `order ${id}`;

function settle(order: Order, state: EndState) {
  const [buyer, companion] = [accounts.get(order.buyer), accounts.get(order.companion)];
  const skill = skills.get(skillCidOfService(order.way))?.name ?? "";
  const isDone = ends[state] === "companion";
  if (isDone && companion) releaseEscrow(escrowKeyOf(order), companion, `${buyer?.name}的${skill}邀约`, undefined, "order");
  else refundEscrow(escrowKeyOf(order), `${companion?.name}的${skill}邀约退款`);
  const cameForNothing = !isDone && order.houseFrom === "service_time";
  if (order.isPaid && !cameForNothing) countOrder(order.companion, order.way, order.buyer, isDone);
}

/** Moves an order to another state, settles its money and tells both sides. The service may do so from every open state. */
export function transitionOrder(by: Mover, { id }: Pick<Order, "id">, state: NextState, reason = ""): Order {
  const order = findOrder(id);
  const may = order && isOpenState(order.state) && (by === "house" || (mayMoveOrder(order, by, state) && isSeenBy(by, order)));
  if (!may) throw new Refusal("订单状态已变化，请刷新后再试");
  const houseFrom = by === "house" ? order.state : undefined;
  const moved = saveOrder({ ...order, state, reason: reason || order.reason, houseFrom });
  if (!isOpenState(state)) settle(moved, state);
  orderDeadlines.watch(moved);
  announceOrderChange(moved);
  return moved;
}

orderDeadlines.onRing((order, to) => {
  if (to) return void transitionOrder("house", order, to);
  remindOfDeadline(order);
  announceOrderChange(order, false); // updates open pages of the order, which show the deadline
});
