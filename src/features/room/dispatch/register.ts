import type { Serial } from "../../../../wire/requestSchema";
import { registerManager } from "../../../base/managers";
import { registerScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import type { Category } from "./dispatchApi";

declare module "../../../toolkit/PageStack" {
  interface Screens {
    /** Returns the order's id. `uid`: the boss, who is the customer. */
    "/roomOrder": { args: { rid: number; uid: number }; gives: Serial };
    "/orderCategory": { args: object; gives: Category };
  }
}

declare module "../../../base/managers" {
  interface RoomManager {
    /** Offers the order of the boss on his seat to companions. Returns the order's id. */
    openRoomOrder(options: { rid: number; uid: number }): PageResult<Serial>;
  }
}

registerScreen("/roomOrder", () => import("./RoomOrderScreen"));
registerScreen("/orderCategory", () => import("./OrderCategoryScreen"));

registerManager("room", { openRoomOrder: (options) => stack.push("/roomOrder", options) });
