import type { Questions, Serial } from "../../../../wire/questions";
import { clock } from "../../../base/clock";
import { findRisky } from "../../../base/requests/askOnce";
import { unsure } from "../../../base/requests/unsure";
import { inPlace } from "../../../toolkit/inPlace";
import { loadOrders, type Row } from "../lists/listsApi";
import { orderTryName } from "./formApi";

/**
 * The order that was made of a form although its answer got lost, if any. Sent again, that form would make a second one, unless
 * the service knows `once`.
 */
export async function findMade(form: Questions["order/create"], life: AbortSignal): Promise<Serial> {
  const last = findRisky("order/create", orderTryName(form));
  if (!last) return "";
  const { rows } = await inPlace(loadOrders("sent")(1, life));
  unsure.forget(last.once); // only now: whoever has gone on meanwhile may come back to it
  const latest = Math.max(form.time, clock.unix); // what was to begin before it arrived begins then
  const isIt = ({ other, way, num, begin }: Row) =>
    other.uid === form.uid && way === form.category && num === form.num && begin >= form.time && begin <= latest;
  return rows.find(isIt)?.oid ?? "";
}
