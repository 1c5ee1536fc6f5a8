import type { NextState } from "../../../wire/orders";
import { toInt, toMap } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { type Order, readOrder, readState } from "./Order";
import { tellOrderChange } from "./orderChanges";

/** `screen`: what it is for. */
export const loadOrder = async (oid: number, screen: "detail" | "pay" | "evaluate", signal?: AbortSignal): Promise<Order> =>
  readOrder(toMap(await ask("order/info", { form: { oid, screen }, signal })));

/** Gives the state that the order has now: the other side may have been quicker. A lost answer may be asked for again. */
export async function moveOrder(oid: number, state: NextState): Promise<Order["state"]> {
  const now = readState(toMap(await ask("order/modState/", { query: { v: 1 }, form: { oid, state }, tries: 2 })).state);
  tellOrderChange(oid, now, "answer");
  return now;
}

/** For states that want a reason. */
export async function endOrder(oid: number, state: "cancel" | "reject" | "refund", reason: string) {
  const why = state === "refund" ? { desc: reason } : { reason };
  await ask("order/cancel", { form: { oid, state, ...why }, tries: 2 });
  tellOrderChange(oid, state, "answer");
}

/** The service says that an order has another state. */
export const hearOrder = ({ oid, state }: Record<string, unknown>) => tellOrderChange(toInt(oid), readState(state), "push");
