/*
 * Builds the list of orders for one direction and the view that draws its rows.
 */
import { eventCenter } from "../../../base/events";
import { PagedList } from "../../../kit/lists/PagedList";
import { PagedView } from "../../../kit/lists/PagedView";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { isPageVisible } from "../../../kit/page/isPageVisible";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { createOrderPageLoader, type ListedOrder, type OrderDirection } from "./listsApi";
import { OrderItem } from "./OrderItem";

/** Creates a list that loads again after each change of an order, while its page is visible. */
export function createOrderList(side: OrderDirection, entry: Entry) {
  const list = new PagedList(entry.life, createOrderPageLoader(side), ({ oid }) => oid);
  // `reload` is handed over without its list, so it has to stay bound to it.
  keepFresh(entry, list.reload);
  eventCenter.addListener("Order.Change", () => isPageVisible(entry) && list.reload(), entry.life);
  return list;
}

/**
 * Made once, outside the component, so that `PagedView` gets the same function at each render.
 */
const draw = {
  sent: (row: ListedOrder) => <OrderItem row={row} side="sent" />,
  received: (row: ListedOrder) => <OrderItem row={row} side="received" />,
};

/**
 * `side` must be the one that the list was created with. Otherwise the rows offer the wrong
 * buttons and an empty list shows the wrong text.
 */
export const OrderList = ({ of, side }: { of: PagedList<ListedOrder>; side: OrderDirection }) => (
  <PagedView of={of} draw={draw[side]} empty={R.string(side === "sent" ? "havent_order_history" : "havent_receiving_history")} />
);
