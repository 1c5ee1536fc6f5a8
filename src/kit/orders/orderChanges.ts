import { eventCenter } from "../../base/events";

declare module "../../base/events" {
  interface EventMap {
    /** An order has changed, here or on the other side's phone: whoever shows orders asks anew. */
    "Order.Change": undefined;
    /** An order was given as a present. */
    "Order.Give.Success": undefined;
  }
}

type Source = "answer" | "push";
const told = new Map<string, Source>();

// what happened while this phone had no line, nobody may have told it
eventCenter.addListener("im.conn.changed", (status) => {
  if (status !== "connected") return;
  told.clear(); // the second time may be lost, and the next push is news
  eventCenter.emit("Order.Change");
});

/** The service tells who moves an order twice, in its answer and as it tells both sides. The second time says nothing new. */
export function tellOrderChange(oid: number, state: string, source: Source) {
  const key = `${oid} ${state}`;
  const before = told.get(key);
  if (before && before !== source) return void told.delete(key);
  told.set(key, source);
  eventCenter.emit("Order.Change");
}
