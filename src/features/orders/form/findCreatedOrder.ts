import type { RequestFields, Serial } from "../../../../wire/requestSchema";
import { clock } from "../../../base/clock";
import { findUnsafeRepeat } from "../../../base/requests/askIdempotent";
import { requestJournal } from "../../../base/requests/requestJournal";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { createOrderPageLoader, type ListedOrder } from "../lists/listsApi";
import { orderRequestName } from "./formApi";

/**
 * Finds the order that a form has created although the response was lost.
 * Sent again, the form would create a second order, unless the service supports `once` ids.
 */
export async function findCreatedOrder(form: RequestFields["order/create"], life: AbortSignal): Promise<Serial> {
  const last = findUnsafeRepeat("order/create", orderRequestName(form));
  if (!last) return "";
  const { rows } = await abortIfLeft(createOrderPageLoader("sent")(1, life));
  requestJournal.forget(last.once); // only now, so that a user who leaves while the list loads can search again
  const latest = Math.max(form.time, clock.unix); // an order that arrives after its chosen start begins when it arrives
  const isIt = ({ other, way, num, begin }: ListedOrder) =>
    other.uid === form.uid && way === form.category && num === form.num && begin >= form.time && begin <= latest;
  return rows.find(isIt)?.oid ?? "";
}
