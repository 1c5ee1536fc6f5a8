import { registerManager } from "../../../base/managers";
import { registerScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";

declare module "../../../toolkit/PageStack" {
  interface Screens {
    "/music": { args: object };
    "/wifi": { args: object };
  }
}

declare module "../../../base/managers" {
  interface RoomManager {
    openRoomMusicScreen(): PageResult;
  }
}

registerScreen("/music", () => import("./RoomMusicScreen"));
registerScreen("/wifi", () => import("./wifi/WifiScreen"));
registerManager("room", { openRoomMusicScreen: () => stack.push("/music", {}) });
