import { registerManager } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

export interface SheetArgs {
  /** Whom it is for. 0: the user chooses among those on the seats. */
  uid: number;
  startsWithBag: boolean;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    /** Gives true once something was given. */
    "/gifts": { args: SheetArgs; gives: boolean };
  }
}

screen("/gifts", () => import("./GiftSheet"), { kind: "sheet" });

registerManager("gift", {
  showRoomGiftPanel: ({ uid, initialPage }) => stack.push("/gifts", { uid, startsWithBag: initialPage === 1 }),
});
