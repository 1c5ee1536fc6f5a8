import { reaction } from "mobx";
import { eventCenter } from "../../base/events";
import { System } from "../../base/phone/System";
import { toInt } from "../../base/read";
import type { Entry } from "../../toolkit/PageStack";
import { paced } from "../../toolkit/timers";
import { isSeen } from "../page/isSeen";

/**
 * What an entry shows may have changed above it, or elsewhere: it asks anew when nothing lies over it any more, when the phone
 * has slept or was without a line, and when the house tells it something, be it a verdict, a new fan, or what was paid.
 */
export function keepTrue(entry: Pick<Entry, "stack" | "life">, look: () => unknown) {
  const { life } = entry;
  const isThere = () => isSeen(entry);
  const renew = paced(1000, life, async () => isThere() && look()); // news may come by the dozen
  const hear = ({ message }: { message: Record<string, unknown> }) =>
    void (System.isSystemUser(toInt(message.senderUserId)) && isThere() && renew());
  reaction(isThere, (seen) => void (seen && look()), { signal: life });
  let wasCut = false;
  const follow = (status: unknown) => {
    if (status === "connected" && wasCut) renew();
    wasCut = status !== "connected";
  };
  eventCenter.addListener("im.conn.changed", follow, life);
  eventCenter.addListener("im.cmd", hear, life);
  eventCenter.addListener("im.message.received", hear, life);
}
