import { registerManager } from "../../../base/managers";
import { registerScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";

declare module "../../../toolkit/PageStack" {
  interface Screens {
    "/roomAdmin": { args: { rid: number; pos?: number } };
    "/roomIncome": { args: { rid: number } };
  }
}

declare module "../../../base/managers" {
  interface RoomManager {
    /** Who is in the room, and what managers do with them. `pos`: looks for somebody to put onto that seat. */
    openRoomAdminScreen(options: { rid: number; pos?: number }): Opened;
    openRoomIncomeScreen(options: { rid: number }): Opened;
  }
}

registerScreen("/roomAdmin", () => import("./RoomAdminScreen"));
registerScreen("/roomIncome", () => import("./income/RoomIncomeScreen"));

registerManager("room", {
  openRoomAdminScreen: (options) => stack.push("/roomAdmin", options),
  openRoomIncomeScreen: (options) => stack.push("/roomIncome", options),
});
