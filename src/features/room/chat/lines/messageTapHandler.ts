import { getManager } from "../../../../base/managers";
import { toInt, toText } from "../../../../base/read";
import type { ChatRoomData } from "../../session/ChatRoomData";
import type { RoomMessage } from "../../session/RoomMessage";

/** The action of a tap on a message, mostly to open the card of the person it is about. Undefined if none. */
export function messageTapHandler({ rid, config }: ChatRoomData, { type, user, extra }: RoomMessage): (() => void) | undefined {
  const link = type === "closenotify" ? "inviteFriend" : type === "local" && toText(extra["nav-type"]);
  if (link === "inviteFriend") return () => getManager("room").openInviteScreen({ rid });
  if (link === "inputGameId") return () => getManager("room").openInputGameIdScreen({ type: config?.type ?? "" });
  const isAboutSomebody = type === "message" || type === "notify" || type === "package" || type === "box" || type === "piece";
  const uid = type === "message" ? user?.uid : toInt(extra.uid);
  if (!isAboutSomebody || !uid) return undefined;
  return () => getManager("personaldata").openImageFloatScreenDisplayModalBottomSheet(uid, { rid, from: 1 });
}
