/*
 * Opens the chat input for a room in a bottom sheet without a veil, passing on `close`.
 */
import { displayModalBottomSheet } from "../../../../kit/dialogs/overlay";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { ChatInput } from "./ChatInput";

export const openChatInput = (room: ChatRoomData) =>
  displayModalBottomSheet({ veil: false, builder: (close) => <ChatInput room={room} close={close} /> });
