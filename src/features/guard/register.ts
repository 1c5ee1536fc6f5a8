/*
 * Makes the purchase sheet and the guard list known by their paths and opens them through the
 * "main" manager. The declarations add both to the shared types, so paths, arguments and results
 * are checked where they are used. The screens' code is imported only on demand.
 */
import { getManager, registerManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    /** Returns true once the user is this person's guard. */
    "/userDefendBuy": { args: { uid: number }; gives: boolean };
    "/userDefendList": { args: { uid: number } };
  }
}

declare module "../../base/managers" {
  interface MainManager {
    openUserDefendBuyShowModalBottomSheet(options: { uid: number }): PageResult<boolean>;
    openUserDefendListScreen(options: { uid: number }): PageResult;
  }
}

registerScreen("/userDefendBuy", () => import("./UserDefendBuy"), { kind: "sheet", needsPause: true });
registerScreen("/userDefendList", () => import("./UserDefendListScreen"));

registerManager("main", {
  openUserDefendListScreen: ({ uid }) => stack.push("/userDefendList", { uid }),
  async openUserDefendBuyShowModalBottomSheet({ uid }) {
    if (Session.isLogined) return stack.push("/userDefendBuy", { uid });
    // After the login nothing more is opened: the caller gets undefined, and the user has to tap
    // again.
    await getManager("login").show();
    return undefined;
  },
});
