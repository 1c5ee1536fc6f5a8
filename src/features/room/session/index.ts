/** The parts of the user's current room that other features may use. */
export { displayKickOut } from "../displayKickOut";
export { startMatch } from "../recruit";
export { ChatRoomData } from "./ChatRoomData";
export { giftRefusal } from "./giftRefusal";
export type { RoomPosition } from "./records";
