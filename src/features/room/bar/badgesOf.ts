import { Session } from "../../../base/Session";
import type { ChatRoomData } from "../session/ChatRoomData";

/** What stands beside the user's name in whatever he sends. */
export const badgesOf = ({ defends }: ChatRoomData) => ({
  vip: Session.vip,
  vip_new: Session.vipNew,
  title: Session.title,
  defends: defends[0] ?? 0,
});
