import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import type { ChatRoomData } from "../session/ChatRoomData";
import { R } from "./R";

/** Whether the user may leave his room at once. Asks him to confirm it if he plays in a running game. */
export const confirmLeaving = async ({ isMic, game }: ChatRoomData) =>
  !(isMic && game?.isRunning) || (await ConfirmDialog.show({ text: R.string("room_leave_running_game") })) === true;

export async function leaveRoom(room: ChatRoomData) {
  if (await confirmLeaving(room)) room.dispose();
}
