import type { MessageRedpoints, OrderRedpoints } from "../../wire/news";
import { api } from "../server/api";
import { command } from "../server/control";
import { now } from "../world/clock";
import { keep } from "../world/kept";
import { relations } from "../world/relations";

declare module "../server/control" {
  interface Commands {
    /** An order that ended and waits to be rated. */
    unrated(args: { uid: number } & Partial<OrderRedpoints>): void;
  }
}

/** When each account last looked at its fans. */
const looked = new Map<number, number>();
keep(
  "looked",
  () => [...looked],
  (saved) => {
    for (const [uid, at] of saved) looked.set(uid, at);
  },
);

api("friend/hasMessageRedpointV2", ({ me: { uid } }): MessageRedpoints => {
  const isNew = (fan: number) => (relations.followedSince(fan, uid) ?? 0) > (looked.get(uid) ?? 0);
  return { fleet: 0, follow: relations.fans(uid).filter(isNew).length };
});

api("friend/data", ({ me, form }) => {
  if (form.type === "fans") looked.set(me.uid, now());
});

const unrated = new Map<number, OrderRedpoints>();

api("account/orderredpoint", ({ me }): OrderRedpoints => unrated.get(me.uid) ?? { god: 0, user: 0 });

command("unrated", ({ uid, god = 0, user = 0 }) => void unrated.set(uid, { god, user }));
