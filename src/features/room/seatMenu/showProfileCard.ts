import { getManager } from "../../../base/managers";
import type { ChatRoomData } from "../session/ChatRoomData";

/** Opens the card of a user on a seat. `isOffline`: he has left the seat, which a game keeps for him. */
export const showProfileCard = ({ rid }: ChatRoomData, uid: number, isOffline = false) =>
  void getManager("personaldata").openImageFloatScreenDisplayModalBottomSheet(uid, { rid, from: 0, isOffline });
