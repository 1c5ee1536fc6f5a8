import type { Account } from "../../world/accounts";
import { syncAccount } from "../pay/purse";
import { changeRoom } from "./changeRoom";
import { rooms } from "./rooms";
import { refreshSeatLook } from "./seats";

/** Shows a changed profile at once: on the user's phone, on his seat and as his rooms' picture. */
export function refreshShownProfile(me: Account) {
  const room = rooms.of(me.uid);
  if (room) refreshSeatLook(room, me);
  for (const own of rooms.all.values())
    if (own.owner === me && own.config.icon !== me.icon) changeRoom(own, () => void (own.config.icon = me.icon));
  syncAccount(me);
}
