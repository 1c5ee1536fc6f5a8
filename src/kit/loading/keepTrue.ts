import { reaction } from "mobx";
import { eventCenter } from "../../base/events";
import { System } from "../../base/phone/System";
import { Util } from "../../base/phone/Util";
import { toInt } from "../../base/read";
import type { Entry } from "../../toolkit/PageStack";
import { paced } from "../../toolkit/timers";

/**
 * What an entry shows may have changed above it, or elsewhere: it asks anew when nothing lies over it any more, when the phone
 * has slept or was without a line, and when the house tells it something, be it a verdict, a new fan, or what was paid.
 */
export function keepTrue(entry: Pick<Entry, "stack" | "life">, look: () => unknown) {
  const { stack, life } = entry;
  const isSeen = () => Util.isAppActive && stack.top === entry;
  const renew = paced(1000, life, async () => isSeen() && look()); // news may come by the dozen
  const hear = ({ message }: { message: Record<string, unknown> }) =>
    void (System.isSystemUser(toInt(message.senderUserId)) && isSeen() && renew());
  reaction(isSeen, (seen) => void (seen && look()), { signal: life });
  let wasCut = false;
  const follow = (status: unknown) => {
    if (status === "connected" && wasCut) renew();
    wasCut = status !== "connected";
  };
  eventCenter.addListener("im.conn.changed", follow, life);
  eventCenter.addListener("im.cmd", hear, life);
  eventCenter.addListener("im.message.received", hear, life);
}
