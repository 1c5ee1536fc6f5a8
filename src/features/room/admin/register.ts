import { registerManager } from "../../../base/managers";
import { screen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";

declare module "../../../toolkit/PageStack" {
  interface Screens {
    "/roomAdmin": { args: { rid: number; pos?: number } };
    "/roomIncome": { args: { rid: number } };
  }
}

screen("/roomAdmin", () => import("./RoomAdminScreen"));
screen("/roomIncome", () => import("./income/RoomIncomeScreen"));

registerManager("room", {
  openRoomAdminScreen: (options) => stack.push("/roomAdmin", options),
  openRoomIncomeScreen: (options) => stack.push("/roomIncome", options),
});
