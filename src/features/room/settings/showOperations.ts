/*
 * Opens a menu titled with the room's number. Its entries come from operationsFor, passed as a
 * function for showMenu to call.
 */
import { showMenu } from "../../../kit/dialogs/showMenu";
import type { ChatRoomData } from "../session/ChatRoomData";
import { operationsFor } from "./operationsFor";
import { R } from "./R";
import type { Stealth } from "./Stealth";

export async function showOperations(room: ChatRoomData, stealth: Stealth) {
  const title = `${R.string("room_operate_options")}(${room.rid})`;
  await showMenu(() => operationsFor(room, stealth), { title });
}
