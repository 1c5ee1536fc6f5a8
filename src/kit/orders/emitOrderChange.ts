import { eventCenter } from "../../base/events";
import { JsTimer } from "../../toolkit/timers";

declare module "../../base/events" {
  interface EventMap {
    /** An order has changed, here or on the other side's phone. Whatever shows orders loads them again. */
    "Order.Change": undefined;
    /** The user has given an order as a present. */
    "Order.Give.Success": undefined;
  }
}

const tell = () => eventCenter.emit("Order.Change");
let again = 0;

/** Announces a change, and again after 3 seconds, as the service may still send the old state at first. */
export function emitOrderChange() {
  tell();
  JsTimer.clearTimeout(again);
  again = JsTimer.setTimeout(tell, 3000);
}

// also announces a change after each reconnect, as one may have been missed
eventCenter.addPermanentListener("im.conn.changed", (status) => void (status === "connected" && tell()));
