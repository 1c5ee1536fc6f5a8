import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import { displayWaitList } from "./displayWaitList";

/** The list opens after a refusal as well: it shows who waits. Managers may have got their seat at once. */
export async function joinQueue(room: ChatRoomData, isBoss: boolean) {
  await abortIfLeft(room.socket.entered().then(() => roomApi.queue(room.rid, isBoss)));
  if (!room.isMic) return displayWaitList(room, isBoss);
}
