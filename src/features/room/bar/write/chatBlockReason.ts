import type { ChatRoomData } from "../../session/ChatRoomData";

/** Why the user may not write now, or undefined if he may. An empty text gives no reason. */
export const chatBlockReason = ({ config, game }: ChatRoomData) => (config?.displayMessage ? game?.silence : "");
