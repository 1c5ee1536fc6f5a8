/*
 * Picks a single phrase for an order by checking the rating first, then a pending payment, then a
 * table of states and sides. The first match wins, so the order of the checks matters.
 */
import type { OrderSide } from "../../../wire/orders";
import type { Order } from "./Order";
import { R } from "./R";

type Words = Parameters<typeof R.string>[0];

/**
 * A state without a row here gives an empty text, unless one of the earlier checks has matched.
 */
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

type Standing = Pick<Order, "by" | "state" | "isPaid" | "version"> & { mayRate: boolean };

/** Whose turn it is. Empty where nothing is left to do. */
export function turnInWords({ by, state, isPaid, version, mayRate }: Standing): string {
  if (mayRate) return R.string("wait_rating");
  // Has to come before the table, whose `sent` row speaks of acceptance: an unpaid order gives
  // `wait_pay` at version 0, but `wait_accept_other` for the buyer at version 1.
  if (state === "sent" && !isPaid && version <= 0) return R.string("wait_pay"); // only its buyer knows of it
  const turn = turns[state];
  return turn ? R.string(turn[by]) : "";
}
