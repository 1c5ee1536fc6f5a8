/*
 * Adds the notices to the room page as a layer whose code is imported on demand; RoomModel's glob
 * import runs this registration.
 */
import { registerRoomLayer } from "../page/registerRoomLayer";

registerRoomLayer(() => import("./GlobalRoomMessage"));
