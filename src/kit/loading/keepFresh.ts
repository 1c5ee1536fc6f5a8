import { reaction } from "mobx";
import { eventCenter } from "../../base/events";
import { System } from "../../base/phone/System";
import { toInt } from "../../base/read";
import type { Entry } from "../../toolkit/PageStack";
import { throttleAsync } from "../../toolkit/timers";
import { isPageVisible } from "../page/isPageVisible";

/**
 * What an entry shows may have changed above it, or elsewhere: it asks anew when nothing lies over it any more, when the phone
 * has slept or was without a line, and when the house tells it something, be it a verdict, a new fan, or what was paid.
 */
export function keepFresh(entry: Pick<Entry, "stack" | "life">, look: () => unknown) {
  const { life } = entry;
  const isThere = () => isPageVisible(entry);
  const renew = throttleAsync(1000, life, async () => isThere() && look()); // news may come by the dozen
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
