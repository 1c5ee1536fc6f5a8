/*
 * Builds a short status line for one side of an order. The unpaid mark and the turn phrase are
 * worked out separately, then whichever of them apply are joined.
 */
import { isCalledOff } from "../../../wire/orderSteps";
import type { OrderSide } from "../../../wire/orders";
import type { Order } from "./Order";
import { isAwaitingPayment, type OrderProgress } from "./orderActions";
import { R } from "./R";

type Words = Parameters<typeof R.string>[0];

const turns: { [State in Order["state"]]?: Record<OrderSide, Words> } = {
  sent: { buyer: "wait_accept_other", companion: "wait_accept" },
  accept: { buyer: "wait_start_other", companion: "wait_start" },
  service_god: { buyer: "wait_agree", companion: "wait_agree_other" },
  service_reject: { buyer: "wait_start_other", companion: "wait_start" },
  service_accept: { buyer: "wait_finish", companion: "wait_finish_other" },
  service_time: { buyer: "wait_finish", companion: "wait_finish_other" },
  refund: { buyer: "wait_refund_other", companion: "wait_refund" },
  refund_reject: { buyer: "wait_appeal", companion: "wait_appeal_other" },
  appeal: { buyer: "wait_house", companion: "wait_house" },
};
const toPay: Record<OrderSide, Words> = { buyer: "wait_pay", companion: "wait_pay_other" };

/** Tells whether an order is still to be paid, and whose turn it is. Empty if nothing is left to do. */
export function orderTurnText(order: OrderProgress & Pick<Order, "money">): string {
  const { by, state, isPaid, money, mayRate } = order;
  // A pending payment outranks the table. The rating hint comes last, so a state with a row, such
  // as `refund`, hides it even if `mayRate` is true.
  const turn = (isAwaitingPayment(order) ? toPay : turns[state])?.[by] ?? (mayRate && "wait_rating");
  // An order with `money` 0 has nothing to pay, so it is not marked even while `isPaid` is false.
  const isUnpaid = !isPaid && money > 0 && !isCalledOff(state);
  // Filtering first keeps a lone part free of a stray comma.
  return [isUnpaid && R.string("not_paid"), turn && R.string(turn)].filter(Boolean).join("，");
}
