import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import { displayWaitList } from "./displayWaitList";

/** Joins a queue and shows it, also after a refusal. Managers may have got a seat at once. */
export async function joinQueue(room: ChatRoomData, isBoss: boolean) {
  await abortIfLeft(room.socket.entered().then(() => roomApi.queue(room.rid, isBoss)));
  if (!room.isMic) return displayWaitList(room, isBoss);
}
