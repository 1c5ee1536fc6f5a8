import { registerManager } from "../../../base/managers";
import { screen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";

declare module "../../../toolkit/PageStack" {
  interface Screens {
    "/music": { args: object };
    "/wifi": { args: object };
  }
}

declare module "../../../base/managers" {
  interface RoomManager {
    openRoomMusicScreen(): Opened;
  }
}

screen("/music", () => import("./RoomMusicScreen"));
screen("/wifi", () => import("./wifi/WifiScreen"));
registerManager("room", { openRoomMusicScreen: () => stack.push("/music", {}) });
