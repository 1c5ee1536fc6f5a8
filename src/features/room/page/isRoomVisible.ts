import { Util } from "../../../base/phone/Util";
import { stack } from "../../../toolkit/stack";

/** Whether the user sees the room, so that movement in it is worth drawing. */
export const isRoomVisible = () => Util.isAppActive && (stack.page?.name ?? "/room") === "/room";
