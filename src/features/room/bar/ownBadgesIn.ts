import { toInt, toList } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import type { ChatRoomData } from "../session/ChatRoomData";

/** What stands beside the user's name in whatever he sends. */
export const ownBadgesIn = ({ data }: ChatRoomData) => ({
  vip: Session.vip,
  vip_new: Session.vipNew,
  title: Session.title,
  /** The highest of his guard levels here. */
  defends: toInt(toList(data.get("defends"))[0]),
});
