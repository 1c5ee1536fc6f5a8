import type { Account } from "../../world/accounts";
import { syncAccount } from "../pay/purse";
import { change } from "./change";
import { rooms } from "./rooms";
import { dress } from "./seats";

/** What somebody has changed of himself is seen at once, on his phone and on his seat. His rooms wear his face. */
export function showAnew(me: Account) {
  const room = rooms.of(me.uid);
  if (room) dress(room, me);
  for (const own of rooms.all.values())
    if (own.owner === me && own.config.icon !== me.icon) change(own, () => void (own.config.icon = me.icon));
  syncAccount(me);
}
