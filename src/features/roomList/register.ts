import { registerManager, type TabItem } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/RoomScreen": { args: { tabs?: TabItem[]; title?: string } };
  }
}

screen("/RoomScreen", () => import("./RoomScreen"));

registerManager("rank", {
  showRoomList: ({ tabs, title } = {}) => stack.push("/RoomScreen", { ...(tabs && { tabs }), ...(title && { title }) }),
});
