import { eventCenter } from "../../base/events";

declare module "../../base/events" {
  interface EventMap {
    /** An order has changed, here or on the other side's phone: whoever shows orders asks anew. */
    "Order.Change": undefined;
    /** An order was given as a present. */
    "Order.Give.Success": undefined;
  }
}

export const tellOrderChange = () => eventCenter.emit("Order.Change");

// what happened while this phone had no line, nobody may have told it
eventCenter.addListener("im.conn.changed", (status) => void (status === "connected" && tellOrderChange()));
