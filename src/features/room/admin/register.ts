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
    /** Lists the room's people, and what managers may do with them. `pos`: chooses a person for that seat. */
    openRoomAdminScreen(options: { rid: number; pos?: number }): PageResult;
    openRoomIncomeScreen(options: { rid: number }): PageResult;
  }
}

registerScreen("/roomAdmin", () => import("./RoomAdminScreen"));
registerScreen("/roomIncome", () => import("./income/RoomIncomeScreen"));

registerManager("room", {
  openRoomAdminScreen: (options) => stack.push("/roomAdmin", options),
  openRoomIncomeScreen: (options) => stack.push("/roomIncome", options),
});
