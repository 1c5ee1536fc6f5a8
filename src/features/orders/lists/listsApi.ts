import type { OrderRow } from "../../../../wire/orders";
import type { Fields } from "../../../../wire/replies";
import { toBool, toInt, toItems, toText } from "../../../base/read";
import { askWhole } from "../../../base/requests/ask";
import type { PageOf } from "../../../kit/lists/PagedList";
import { readWay } from "../../../kit/orders/wayName";

export type Side = "sent" | "received";

const readRow = (row: Fields<OrderRow>) => ({
  id: toInt(row.oid),
  words: toText(row.stype),
  isPaid: toInt(row.ispay) > 0,
  /** In whole cents. */
  money: toInt(row.money),
  stars: Math.min(5, toInt(row.star)),
  skill: toText(row.pname),
  type: readWay(row.type),
  way: toInt(row.cid),
  begin: toInt(row.time),
  num: toInt(row.num),
  unit: toText(row.uint),
  other: { uid: toInt(row.uid), name: toText(row.uname), icon: toText(row.uicon) },
});

export type Row = ReturnType<typeof readRow>;

/**
 * Pages of those that the user sent or got, the newest first. Each begins where the one before it ended, whatever is new by then.
 * Whoever asks for the first one anew gets all that were here with it: any of them may have changed.
 */
export function pagesOf(side: Side) {
  const path = side === "sent" ? "order/orders" : "order/record";
  let [end, pages] = [0, 1];
  return async (page: number, signal: AbortSignal): Promise<PageOf<Row>> => {
    const isNext = page > 1;
    const { data, more, next } = await askWhole(path, { query: isNext ? { before: end } : { pages }, signal });
    end = toInt(next);
    if (isNext) pages++;
    return { rows: toItems(data, readRow), more: toBool(more) };
  };
}
