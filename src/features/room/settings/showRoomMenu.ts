/*
 * Opens the room menu, titled with the room's number. It passes a function, so roomMenuItems reads
 * the room when showMenu calls it.
 */
import { showMenu } from "../../../kit/dialogs/showMenu";
import type { ChatRoomData } from "../session/ChatRoomData";
import { R } from "./R";
import { roomMenuItems } from "./roomMenuItems";
import type { Stealth } from "./Stealth";

export async function showRoomMenu(room: ChatRoomData, stealth: Stealth) {
  const title = `${R.string("room_operate_options")}(${room.rid})`;
  await showMenu(() => roomMenuItems(room, stealth), { title });
}
