import type { Account } from "../../world/accounts";
import { guardLevel } from "../guard/roomGuards";
import type { Room } from "./Room";

/** What stands beside somebody's name wherever the room's chat tells of him. */
export const badgesOf = (room: Room, { uid, title, vip }: Account) => ({
  title,
  vip_new: vip,
  defends: guardLevel(room, uid),
});
