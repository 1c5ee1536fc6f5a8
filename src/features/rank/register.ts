/*
 * Connects the ranking to the app when imported: it registers the "/rank" screen, whose code loads
 * on demand, and a manager whose showRank pushes it.
 */
import { registerManager } from "../../base/managers";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/rank": { args: { type: string } };
  }
}

declare module "../../base/managers" {
  interface RankManager {
    showRank(type: string): PageResult;
  }
}

registerScreen("/rank", () => import("./RankScreen"));

registerManager("rank", { showRank: (type) => stack.push("/rank", { type }) });
