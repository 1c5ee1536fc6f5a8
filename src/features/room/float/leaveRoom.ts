import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import type { ChatRoomData } from "../session/ChatRoomData";
import { R } from "./R";

/** A player is asked before he goes by his own wish. Whatever else ends a visit asks nobody. */
export const mayLeave = async ({ isMic, game }: ChatRoomData) =>
  !(isMic && game?.isRunning) || (await ConfirmDialog.show({ text: R.string("room_leave_running_game") })) === true;

export async function leaveRoom(room: ChatRoomData) {
  if (await mayLeave(room)) room.dispose();
}
