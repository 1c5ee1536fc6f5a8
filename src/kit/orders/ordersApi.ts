import type { NextState } from "../../../wire/orders";
import type { Serial } from "../../../wire/requestSchema";
import { toObject } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { recoverLostReply } from "../../base/requests/recoverLostReply";
import { isOutcomeUnknown } from "../../base/requests/XhrError";
import { type Order, readOrder, readOrderState } from "./Order";
import { tellOrderChange } from "./orderChanges";

/** `screen`: what it is for. */
export const loadOrder = async (oid: Serial, screen: "detail" | "pay" | "evaluate", signal?: AbortSignal): Promise<Order> =>
  readOrder(toObject(await ask("order/info", { form: { oid: oid || "0", screen }, signal })));

/** Sent once: a second time it would be refused, though it was taken, or make another order. Where the answer got lost, all look what became of it. */
export async function announceOrderStep<Answer>(answer: Promise<Answer>): Promise<Answer> {
  try {
    const given = await answer;
    tellOrderChange();
    return given;
  } catch (error) {
    if (isOutcomeUnknown(error)) tellOrderChange();
    throw error;
  }
}

/** A step whose answer got lost may have been taken: the order tells. */
const unlessTaken = <Answer>(oid: Serial, state: NextState, answer: Promise<Answer>) =>
  recoverLostReply<Answer | { state: NextState }>(announceOrderStep(answer), async () =>
    (await loadOrder(oid, "detail")).state === state ? { state } : undefined,
  );

/** Gives the state that the order has now: the other side may have been quicker. */
export async function updateOrderState(oid: Serial, state: NextState): Promise<Order["state"]> {
  const now = toObject(
    await unlessTaken(oid, state, ask("order/modState/", { query: { v: 1 }, form: { oid: oid || "0", state } })),
  );
  return readOrderState(now.state ?? state);
}

/** For states that want a reason. */
export async function cancelOrder(oid: Serial, state: "cancel" | "reject" | "refund", reason: string) {
  const why = state === "refund" ? { desc: reason } : { reason };
  await unlessTaken(oid, state, ask("order/cancel", { form: { oid: oid || "0", state, ...why } }));
}
