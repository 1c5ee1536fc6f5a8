import { reaction } from "mobx";
import { eventCenter } from "../../base/events";
import { System } from "../../base/phone/System";
import { toInt } from "../../base/read";
import type { Entry } from "../../toolkit/PageStack";
import { throttleAsync } from "../../toolkit/timers";
import { isPageVisible } from "../page/isPageVisible";

/**
 * Calls `look` when the data of a page may be stale: when the page can be seen again, after a
 * reconnect, and when a system account sends a message, such as about a review, a new fan or a payment.
 */
export function keepFresh(entry: Pick<Entry, "stack" | "life">, look: () => unknown) {
  const { life } = entry;
  const isThere = () => isPageVisible(entry);
  const renew = throttleAsync(1000, life, async () => isThere() && look()); // dozens of system messages may arrive at once
  const handleMessage = ({ message }: { message: Record<string, unknown> }) =>
    void (System.isSystemUser(toInt(message.senderUserId)) && isThere() && renew());
  reaction(isThere, (seen) => void (seen && look()), { signal: life });
  let wasCut = false;
  const follow = (status: unknown) => {
    if (status === "connected" && wasCut) renew();
    wasCut = status !== "connected";
  };
  eventCenter.addListener("im.conn.changed", follow, life);
  eventCenter.addListener("im.cmd", handleMessage, life);
  eventCenter.addListener("im.message.received", handleMessage, life);
}
