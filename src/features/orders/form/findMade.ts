import type { Questions } from "../../../../wire/questions";
import { knowsOnce } from "../../../base/deployment";
import { findUnsure } from "../../../base/requests/askOnce";
import { unsure } from "../../../base/requests/unsure";
import { loadOrders } from "../lists/listsApi";

/**
 * The order that was made of a form although its answer got lost, or 0. Sent again, that form would make a second one, unless
 * the service knows `once`.
 */
export async function findMade(form: Questions["order/create"], life: AbortSignal): Promise<number> {
  const last = knowsOnce ? undefined : findUnsure("order/create", JSON.stringify(form));
  if (!last) return 0;
  const { rows } = await loadOrders("sent")(1, life);
  unsure.forget(last.once);
  const { uid, category, num, time } = form;
  // what was to begin by then begins later
  const made = rows.find((row) => row.other.uid === uid && row.way === category && row.num === num && row.begin >= time);
  return made?.oid ?? 0;
}
