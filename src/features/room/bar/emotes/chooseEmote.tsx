/*
 * Opens the emote panel for a room in a modal bottom sheet, which the panel itself can close.
 */
import { displayModalBottomSheet } from "../../../../kit/dialogs/overlay";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { EmotePanel } from "./EmotePanel";

export const chooseEmote = (room: ChatRoomData) =>
  displayModalBottomSheet({ ground: "night", builder: (close) => <EmotePanel room={room} close={close} /> });
