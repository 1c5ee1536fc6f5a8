import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import type { ChatRoomData } from "../session/ChatRoomData";
import { operationsFor } from "./operationsFor";
import { R } from "./R";
import type { Stealth } from "./Stealth";

export async function showOperations(room: ChatRoomData, stealth: Stealth) {
  const title = `${R.string("room_operate_options")}(${room.rid})`;
  const chosen = await RadioBottomSheet.show(() => operationsFor(room, stealth), { title });
  await chosen?.run();
}
