import type { Account } from "../../world/accounts";
import { syncAccount } from "../pay/purse";
import { rooms } from "./rooms";
import { dress } from "./seats";

/** What somebody has changed of himself is seen at once, on his phone and on his seat. */
export function showAnew(me: Account) {
  const room = rooms.of(me.uid);
  if (room) dress(room, me);
  syncAccount(me);
}
