import type { RequestFields, Serial } from "../../../../wire/requestSchema";
import { clock } from "../../../base/clock";
import { findUnsafeRepeat } from "../../../base/requests/askIdempotent";
import { requestJournal } from "../../../base/requests/requestJournal";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { createOrderPageLoader, type ListedOrder } from "../lists/listsApi";
import { orderTryName } from "./formApi";

/**
 * The order that was made of a form although its answer got lost, if any. Sent again, that form would make a second one, unless
 * the service knows `once`.
 */
export async function findCreatedOrder(form: RequestFields["order/create"], life: AbortSignal): Promise<Serial> {
  const last = findUnsafeRepeat("order/create", orderTryName(form));
  if (!last) return "";
  const { rows } = await abortIfLeft(createOrderPageLoader("sent")(1, life));
  requestJournal.forget(last.once); // only now: whoever has gone on meanwhile may come back to it
  const latest = Math.max(form.time, clock.unix); // what was to begin before it arrived begins then
  const isIt = ({ other, way, num, begin }: ListedOrder) =>
    other.uid === form.uid && way === form.category && num === form.num && begin >= form.time && begin <= latest;
  return rows.find(isIt)?.oid ?? "";
}
