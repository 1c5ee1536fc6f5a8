import type { ChatRoomData } from "../../session/ChatRoomData";

/** Why the user may not write now, if he may not. An empty text says nothing. */
export const chatBlockReason = ({ config, game }: ChatRoomData) => (config?.displayMessage ? game?.silence : "");
