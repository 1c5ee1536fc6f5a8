/*
 * Shows a room's `LineField` in a bottom sheet without a veil; the field can close it.
 */
import { displayModalBottomSheet } from "../../../../kit/dialogs/overlay";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { LineField } from "./LineField";

export const writeLine = (room: ChatRoomData) =>
  displayModalBottomSheet({ veil: false, builder: (close) => <LineField room={room} close={close} /> });
