import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import { displayWaitList } from "./displayWaitList";

/** The list opens after a refusal as well: it shows who waits. */
export async function joinQueue(room: ChatRoomData, isBoss: boolean) {
  await roomApi.queue(room.rid, isBoss);
  return displayWaitList(room, isBoss);
}
