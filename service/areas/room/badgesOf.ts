import type { Account } from "../../world/accounts";
import type { Room } from "./Room";
import { guardLevel } from "./roomGuards";

/** What stands beside somebody's name wherever the room's chat tells of him. */
export const badgesOf = (room: Room, { uid, title, vip }: Account) => ({
  title,
  vip_new: vip,
  defends: guardLevel(room, uid),
});
