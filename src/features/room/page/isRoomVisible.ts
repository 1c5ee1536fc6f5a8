import { Util } from "../../../base/phone/Util";
import { stack } from "../../../toolkit/stack";

/** Somebody looks at the room: what moves in it would else be drawn for nobody. */
export const isRoomVisible = () => Util.isAppActive && (stack.page?.name ?? "/room") === "/room";
