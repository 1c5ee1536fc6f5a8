import { getManager } from "../../../base/managers";
import type { ChatRoomData } from "../session/ChatRoomData";

/** Who sits there, or has left the seat that a game keeps for him: `isOffline`. */
export const showProfileCard = ({ rid }: ChatRoomData, uid: number, isOffline = false) =>
  void getManager("personaldata").openImageFloatScreenDisplayModalBottomSheet(uid, { rid, from: 0, isOffline });
