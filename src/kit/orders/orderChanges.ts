import { eventCenter } from "../../base/events";
import { JsTimer } from "../../toolkit/timers";

declare module "../../base/events" {
  interface EventMap {
    /** An order has changed, here or on the other side's phone: whoever shows orders asks anew. */
    "Order.Change": undefined;
    /** An order was given as a present. */
    "Order.Give.Success": undefined;
  }
}

const tell = () => eventCenter.emit("Order.Change");
let again = 0;

/** Twice: such news may be quicker than the service's own books, which would show the last state for good. */
export function tellOrderChange() {
  tell();
  JsTimer.clearTimeout(again);
  again = JsTimer.setTimeout(tell, 3000);
}

// what happened while this phone had no line, nobody may have told it
eventCenter.addPermanentListener("im.conn.changed", (status) => void (status === "connected" && tell()));
