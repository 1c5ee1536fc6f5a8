/*
 * Registers the invite page and the manager's method that opens it. The page is named by a dynamic
 * import, so loading this code does not load the page.
 */
import { registerManager } from "../../../base/managers";
import { registerScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";

declare module "../../../toolkit/PageStack" {
  interface Screens {
    "/invite": { args: { rid: number } };
  }
}

declare module "../../../base/managers" {
  interface RoomManager {
    openInviteScreen(options: { rid: number }): PageResult;
  }
}

registerScreen("/invite", () => import("./InviteScreen"));
registerManager("room", { openInviteScreen: (room) => stack.push("/invite", room) });
