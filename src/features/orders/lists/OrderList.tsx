import { eventCenter } from "../../../base/events";
import { PagedList } from "../../../kit/lists/PagedList";
import { PagedView } from "../../../kit/lists/PagedView";
import { R } from "../R";
import { createOrderPageLoader, type ListedOrder, type OrderDirection } from "./listsApi";
import { OrderItem } from "./OrderItem";

/** Creates a list that loads again after each change of an order. */
export function createOrderList(side: OrderDirection, life: AbortSignal) {
  const list = new PagedList(life, createOrderPageLoader(side), ({ oid }) => oid);
  eventCenter.addListener("Order.Change", list.reload, life);
  return list;
}

const draw = {
  sent: (row: ListedOrder) => <OrderItem row={row} side="sent" />,
  received: (row: ListedOrder) => <OrderItem row={row} side="received" />,
};

export const OrderList = ({ of, side }: { of: PagedList<ListedOrder>; side: OrderDirection }) => (
  <PagedView of={of} draw={draw[side]} empty={R.string(side === "sent" ? "havent_order_history" : "havent_receiving_history")} />
);
