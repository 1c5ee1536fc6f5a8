import type { Account } from "../../world/accounts";
import type { Room } from "./Room";
import { guardLevel } from "./roomGuards";

/** Badges beside a user's name in the room's chat. */
export const badgesOf = (room: Room, { uid, title, vip }: Account) => ({
  title,
  vip_new: vip,
  defends: guardLevel(room, uid),
});
