import type { OrderRedpoints } from "../../../wire/news";
import { api } from "../../server/api";
import { command } from "../../server/control";

declare module "../../server/control" {
  interface Commands {
    /** An order that ended and waits to be rated. */
    unrated(args: { uid: number } & Partial<OrderRedpoints>): void;
  }
}

const unrated = new Map<number, OrderRedpoints>();

api("account/orderredpoint", ({ me }): OrderRedpoints => unrated.get(me.uid) ?? { god: 0, user: 0 });

command("unrated", ({ uid, god = 0, user = 0 }) => void unrated.set(uid, { god, user }));
