import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import type { ChatRoomData } from "../session/ChatRoomData";
import { R } from "./R";

/** The user's own wish, so a player is asked first. Whatever else ends a visit asks nobody. */
export async function leaveRoom(room: ChatRoomData) {
  const plays = room.isMic && room.game?.isRunning;
  if (!plays || (await ConfirmDialog.show({ text: R.string("room_leave_running_game") }))) room.dispose();
}
