import type { ChatRoomData } from "../../session/ChatRoomData";

/** Why the user may not write now, or undefined if he may. Empty: he may not, and no reason is shown. */
export const chatBlockReason = ({ config, game }: ChatRoomData) => (config?.displayMessage ? game?.silence : "");
