/** What other features may use of the room that the user is in. */
export { displayKickOut } from "../displayKickOut";
export { startMatch, stopMatch } from "../recruit";
export { roomApi } from "../roomApi";
export { ChatRoomData } from "./ChatRoomData";
export type { RoomMessage as MessageContent } from "./RoomMessage";
export type { Purview, RoomConfig, RoomPosition, RoomTypes } from "./records";
