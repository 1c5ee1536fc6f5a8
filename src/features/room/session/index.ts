/** What other features may use of the room that the user is in. */
export { displayKickOut } from "../displayKickOut";
export { startMatch } from "../recruit";
export { ChatRoomData } from "./ChatRoomData";
export { giftRefusal } from "./giftRefusal";
export type { RoomPosition } from "./records";
