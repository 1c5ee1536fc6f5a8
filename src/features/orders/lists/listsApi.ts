/*
 * Requests the orders of one direction and reads each raw row into plain fields, from which the
 * type `ListedOrder` is derived. A field added to `readRow` is thus part of the type at once.
 */
import type { OrderRow } from "../../../../wire/orders";
import type { UntrustedFields } from "../../../../wire/replies";
import { toInt, toItems, toSerial, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import type { PageOf } from "../../../kit/lists/PagedList";
import { readServiceType } from "../../../kit/orders/serviceTypeName";

export type OrderDirection = "sent" | "received";

/**
 * With version 0 the sum is price times count, so 500 and 3 give 1500; with another version
 * `money` already is the whole sum. `stars` is capped at 5, and `unit` comes from the reply's
 * field `uint`.
 */
const readRow = (row: UntrustedFields<OrderRow>) => ({
  /** `oid` opens the order's page, `id` its rating. */
  oid: toSerial(row.oid),
  id: toSerial(row.id),
  words: toText(row.stype),
  isPaid: toInt(row.ispay) > 0,
  /** In whole cents. */
  money: toInt(row.version) ? toInt(row.money) : toInt(row.price) * toInt(row.num),
  stars: Math.min(5, toInt(row.star)),
  skill: toText(row.pname),
  type: readServiceType(row.type),
  way: toInt(row.cid),
  begin: toInt(row.time),
  num: toInt(row.num),
  unit: toText(row.uint),
  other: { uid: toInt(row.uid), name: toText(row.uname), icon: toText(row.uicon) },
});

export type ListedOrder = ReturnType<typeof readRow>;

/** Loads all orders that the user has sent or received. They come in one page. */
export const createOrderPageLoader =
  (side: OrderDirection) =>
  async (_page: number, signal: AbortSignal): Promise<PageOf<ListedOrder>> => ({
    rows: toItems(await ask(side === "sent" ? "order/orders" : "order/record", { signal }), readRow),
    more: false,
  });
