import { registerManager } from "../../base/managers";
import { showError } from "../../kit/dialogs/Toast";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    /** `rid`: the user's room to set up again, or 0 for a new one. Returns the id of the room that was opened. */
    "/CreateRoom": { args: { rid: number }; gives: number };
    "/CreateRoomStep2": { args: { type: string; rid: number }; gives: number };
    "/roomModify": { args: { rid: number } };
  }
}

declare module "../../base/managers" {
  interface RoomManager {
    openInitOperateDisplay(): PageResult;
    openRoomModifyScreen(options: { rid: number }): PageResult;
  }
}

registerScreen("/CreateRoom", () => import("./create/CreateRoom"));
registerScreen("/CreateRoomStep2", () => import("./create/CreateRoomStep2"));
registerScreen("/roomModify", () => import("./edit/RoomModifyScreen"));

registerManager("room", {
  openInitOperateDisplay: () => abortIfLeft(import("./InitOperate")).then(({ enterOwnRoom }) => enterOwnRoom.run(), showError),
  openRoomModifyScreen: (room) => stack.push("/roomModify", room),
});
