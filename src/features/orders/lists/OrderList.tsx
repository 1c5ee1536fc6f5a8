import { eventCenter } from "../../../base/events";
import { PagedList } from "../../../kit/lists/PagedList";
import { PagedView } from "../../../kit/lists/PagedView";
import { R } from "../R";
import { loadOrders, type Row, type Side } from "./listsApi";
import { OrderItem } from "./OrderItem";

/** Follows each change of an order. */
export function ordersOf(side: Side, life: AbortSignal) {
  const list = new PagedList(life, loadOrders(side), ({ oid }) => oid);
  eventCenter.addListener("Order.Change", list.reload, life);
  return list;
}

const draw = {
  sent: (row: Row) => <OrderItem row={row} side="sent" />,
  received: (row: Row) => <OrderItem row={row} side="received" />,
};

export const OrderList = ({ of, side }: { of: PagedList<Row>; side: Side }) => (
  <PagedView of={of} draw={draw[side]} empty={R.string(side === "sent" ? "havent_order_history" : "havent_receiving_history")} />
);
