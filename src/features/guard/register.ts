import { getManager, registerManager } from "../../base/managers";
import { Session } from "../../base/Session";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    /** Gives true once the user is this person's guard. */
    "/userDefendBuy": { args: { uid: number }; gives: boolean };
  }
}

screen("/userDefendBuy", () => import("./UserDefendBuy"), { kind: "sheet" });

registerManager("main", {
  async openUserDefendBuyShowModalBottomSheet({ uid }) {
    if (Session.isLogined) return stack.push("/userDefendBuy", { uid });
    await getManager("login").show();
    return undefined;
  },
});
