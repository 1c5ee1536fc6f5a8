import { registerManager } from "../../base/managers";
import { showError } from "../../kit/dialogs/Toast";
import { inPlace } from "../../toolkit/inPlace";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    /** `rid`: the room that its owner makes anew, or 0. They give the number of the room that stands open then. */
    "/CreateRoom": { args: { rid: number }; gives: number };
    "/CreateRoomStep2": { args: { type: string; rid: number }; gives: number };
    "/roomModify": { args: { rid: number } };
  }
}

declare module "../../base/managers" {
  interface RoomManager {
    openInitOperateDisplay(): Opened;
    openRoomModifyScreen(options: { rid: number }): Opened;
  }
}

screen("/CreateRoom", () => import("./create/CreateRoom"));
screen("/CreateRoomStep2", () => import("./create/CreateRoomStep2"));
screen("/roomModify", () => import("./edit/RoomModifyScreen"));

registerManager("room", {
  openInitOperateDisplay: () => inPlace(import("./InitOperate")).then(({ ownRoom }) => ownRoom.run(), showError),
  openRoomModifyScreen: (room) => stack.push("/roomModify", room),
});
