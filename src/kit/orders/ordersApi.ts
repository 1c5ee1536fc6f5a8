import type { NextState } from "../../../wire/orders";
import type { Serial } from "../../../wire/questions";
import { toMap } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { unlessDone } from "../../base/requests/unlessDone";
import { isLost } from "../../base/requests/XhrError";
import { type Order, readOrder, readOrderState } from "./Order";
import { tellOrderChange } from "./orderChanges";

/** `screen`: what it is for. */
export const loadOrder = async (oid: Serial, screen: "detail" | "pay" | "evaluate", signal?: AbortSignal): Promise<Order> =>
  readOrder(toMap(await ask("order/info", { form: { oid: oid || "0", screen }, signal })));

/** Sent once: a second time it would be refused, though it was taken, or make another order. Where the answer got lost, all look what became of it. */
export async function orderStep<Answer>(answer: Promise<Answer>): Promise<Answer> {
  try {
    const given = await answer;
    tellOrderChange();
    return given;
  } catch (error) {
    if (isLost(error)) tellOrderChange();
    throw error;
  }
}

/** A step whose answer got lost may have been taken: the order tells. */
const unlessTaken = <Answer>(oid: Serial, state: NextState, answer: Promise<Answer>) =>
  unlessDone<Answer | { state: NextState }>(orderStep(answer), async () =>
    (await loadOrder(oid, "detail")).state === state ? { state } : undefined,
  );

/** Gives the state that the order has now: the other side may have been quicker. */
export async function moveOrder(oid: Serial, state: NextState): Promise<Order["state"]> {
  const now = toMap(await unlessTaken(oid, state, ask("order/modState/", { query: { v: 1 }, form: { oid: oid || "0", state } })));
  return readOrderState(now.state ?? state);
}

/** For states that want a reason. */
export async function endOrder(oid: Serial, state: "cancel" | "reject" | "refund", reason: string) {
  const why = state === "refund" ? { desc: reason } : { reason };
  await unlessTaken(oid, state, ask("order/cancel", { form: { oid: oid || "0", state, ...why } }));
}
