import { registerManager, type TabItem } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/RoomScreen": { args: { showHead: boolean; tabs?: TabItem[]; title?: string } };
  }
}

screen("/RoomScreen", () => import("./RoomScreen"));

registerManager("rank", {
  showRoomList: ({ showHead = true, ...rooms } = {}) => stack.push("/RoomScreen", { showHead, ...rooms }),
});
