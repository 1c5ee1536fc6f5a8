import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import type { ChatRoomData } from "../session/ChatRoomData";
import { R } from "./R";

/** Asks a player for confirmation when he taps to leave a running game. No other end of a visit asks. */
export const mayLeave = async ({ isMic, game }: ChatRoomData) =>
  !(isMic && game?.isRunning) || (await ConfirmDialog.show({ text: R.string("room_leave_running_game") })) === true;

export async function leaveRoom(room: ChatRoomData) {
  if (await mayLeave(room)) room.dispose();
}
