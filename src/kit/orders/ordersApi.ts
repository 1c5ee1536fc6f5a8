import type { NextState } from "../../../wire/orders";
import type { Serial } from "../../../wire/questions";
import { toMap } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { isLost } from "../../base/requests/XhrError";
import { type Order, readOrder, readState } from "./Order";
import { tellOrderChange } from "./orderChanges";

/** `screen`: what it is for. */
export const loadOrder = async (oid: Serial, screen: "detail" | "pay" | "evaluate", signal?: AbortSignal): Promise<Order> =>
  readOrder(toMap(await ask("order/info", { form: { oid, screen }, signal })));

/** Sent once: a second time it would be refused, though it was taken, or make another order. Where the answer got lost, all look what became of it. */
export async function step<Answer>(answer: Promise<Answer>): Promise<Answer> {
  try {
    const given = await answer;
    tellOrderChange();
    return given;
  } catch (error) {
    if (isLost(error)) tellOrderChange();
    throw error;
  }
}

/** A step whose answer got lost may have been taken. The order tells, so nobody reads that he failed, and tries in vain. */
const unlessTaken = (oid: Serial, state: NextState) => async (error: unknown) => {
  const isTaken = isLost(error) && (await loadOrder(oid, "detail")).state === state;
  if (!isTaken) throw error;
};

/** Gives the state that the order has now: the other side may have been quicker. */
export async function moveOrder(oid: Serial, state: NextState): Promise<Order["state"]> {
  const answer = step(ask("order/modState/", { query: { v: 1 }, form: { oid, state } }));
  const now = toMap(await answer.catch(unlessTaken(oid, state)));
  return readState(now.state ?? state);
}

/** For states that want a reason. */
export async function endOrder(oid: Serial, state: "cancel" | "reject" | "refund", reason: string) {
  const why = state === "refund" ? { desc: reason } : { reason };
  await step(ask("order/cancel", { form: { oid, state, ...why } })).catch(unlessTaken(oid, state));
}
