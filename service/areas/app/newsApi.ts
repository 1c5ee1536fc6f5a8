import type { MessageRedpoints, OrderRedpoints } from "../../../wire/news";
import { api } from "../../server/api";
import { command } from "../../server/control";
import { relations } from "../../world/relations";

declare module "../../server/control" {
  interface Commands {
    /** An order that ended and waits to be rated. */
    unrated(args: { uid: number } & Partial<OrderRedpoints>): void;
  }
}

api("friend/hasMessageRedpointV2", ({ me }): MessageRedpoints => ({ fleet: 0, follow: relations.newFans(me.uid).length }));

const unrated = new Map<number, OrderRedpoints>();

api("account/orderredpoint", ({ me }): OrderRedpoints => unrated.get(me.uid) ?? { god: 0, user: 0 });

command("unrated", ({ uid, god = 0, user = 0 }) => void unrated.set(uid, { god, user }));
