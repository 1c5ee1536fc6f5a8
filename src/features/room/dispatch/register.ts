import { registerManager } from "../../../base/managers";
import { screen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import type { Category } from "./dispatchApi";

declare module "../../../toolkit/PageStack" {
  interface Screens {
    /** `uid` is the boss's. */
    "/roomOrder": { args: { rid: number; uid: number }; gives: number };
    "/orderCategory": { args: object; gives: Category };
  }
}

screen("/roomOrder", () => import("./RoomOrderScreen"));
screen("/orderCategory", () => import("./OrderCategoryScreen"));

registerManager("room", { openRoomOrder: (options) => stack.push("/roomOrder", options) });
