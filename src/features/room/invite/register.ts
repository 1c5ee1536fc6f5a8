import { registerManager } from "../../../base/managers";
import { screen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";

declare module "../../../toolkit/PageStack" {
  interface Screens {
    "/invite": { args: { rid: number } };
  }
}

screen("/invite", () => import("./InviteScreen"));
registerManager("room", { openInviteScreen: (room) => stack.push("/invite", room) });
