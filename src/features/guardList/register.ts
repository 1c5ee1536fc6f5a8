/*
 * Registers the guard list under its path, with its code imported on demand, and lets other
 * features open it through the "main" manager.
 */
import { registerManager } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/userDefendList": { args: { uid: number } };
  }
}

screen("/userDefendList", () => import("./UserDefendListScreen"));

registerManager("main", { openUserDefendListScreen: ({ uid }) => stack.push("/userDefendList", { uid }) });
