/*
 * Connects the game id page to the app: `openInputGameIdScreen` pushes its path, and the page's
 * code is imported by a function, not when this module loads. The declarations add the types of
 * both.
 */
import { registerManager } from "../../../base/managers";
import { registerScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";

declare module "../../../toolkit/PageStack" {
  interface Screens {
    "/inputGameId": { args: { type: string } };
  }
}

declare module "../../../base/managers" {
  interface RoomManager {
    /** The user's own id in an outside game. */
    openInputGameIdScreen(options: { type: string }): PageResult;
  }
}

registerScreen("/inputGameId", () => import("./InputGameIdScreen"));
registerManager("room", { openInputGameIdScreen: (game) => stack.push("/inputGameId", game) });
