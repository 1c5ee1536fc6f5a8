import { toInt, toList } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import type { ChatRoomData } from "../session/ChatRoomData";

/** The badges beside the user's name in all that he sends. */
export const ownBadgesIn = ({ data }: ChatRoomData) => ({
  vip: Session.vip,
  vip_new: Session.vipNew,
  title: Session.title,
  /** The user's highest guard level in this room. */
  defends: toInt(toList(data.get("defends"))[0]),
});
