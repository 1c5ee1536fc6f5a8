import { registerManager, type TabItem } from "../../base/managers";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/RoomScreen": { args: { showHead: boolean; tabs?: TabItem[]; title?: string } };
  }
}

declare module "../../base/managers" {
  /** A kind of rooms: the service's name for it, and its label. */
  interface TabItem {
    type: string;
    name: string;
  }

  interface RankManager {
    showRoomList(options?: { showHead?: boolean; tabs?: TabItem[]; title?: string }): PageResult;
  }
}

registerScreen("/RoomScreen", () => import("./RoomScreen"));

registerManager("rank", {
  showRoomList: ({ showHead = true, ...rooms } = {}) => stack.push("/RoomScreen", { showHead, ...rooms }),
});
