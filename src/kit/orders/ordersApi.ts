import type { NextState } from "../../../wire/orders";
import type { Serial } from "../../../wire/requestSchema";
import { toObject } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { recoverLostReply } from "../../base/requests/recoverLostReply";
import { isOutcomeUnknown } from "../../base/requests/XhrError";
import { emitOrderChange } from "./emitOrderChange";
import { type Order, readOrder, readOrderState } from "./Order";

/** `screen`: the page that needs the order. */
export const loadOrder = async (oid: Serial, screen: "detail" | "pay" | "evaluate", signal?: AbortSignal): Promise<Order> =>
  readOrder(toObject(await ask("order/info", { form: { oid: oid || "0", screen }, signal })));

/**
 * Awaits a request that changes an order, and announces the change, also if the response
 * got lost. The request is not repeated, as that could be refused or place a second order.
 */
export async function announceOrderStep<Answer>(answer: Promise<Answer>): Promise<Answer> {
  try {
    const given = await answer;
    emitOrderChange();
    return given;
  } catch (error) {
    if (isOutcomeUnknown(error)) emitOrderChange();
    throw error;
  }
}

/** If the response got lost, looks whether the order has reached the state after all. */
const unlessTaken = <Answer>(oid: Serial, state: NextState, answer: Promise<Answer>) =>
  recoverLostReply<Answer | { state: NextState }>(announceOrderStep(answer), async () =>
    (await loadOrder(oid, "detail")).state === state ? { state } : undefined,
  );

/** Changes an order's state. Returns its current state, as the other side may have been quicker. */
export async function updateOrderState(oid: Serial, state: NextState): Promise<Order["state"]> {
  const now = toObject(
    await unlessTaken(oid, state, ask("order/modState/", { query: { v: 1 }, form: { oid: oid || "0", state } })),
  );
  return readOrderState(now.state ?? state);
}

/** Changes an order to a state that needs a reason. */
export async function cancelOrder(oid: Serial, state: "cancel" | "reject" | "refund", reason: string) {
  const why = state === "refund" ? { desc: reason } : { reason };
  await unlessTaken(oid, state, ask("order/cancel", { form: { oid: oid || "0", state, ...why } }));
}
