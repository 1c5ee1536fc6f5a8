import { registerManager } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/rank": { args: { type: string } };
  }
}

screen("/rank", () => import("./RankScreen"));

registerManager("rank", { showRank: (type) => stack.push("/rank", { type }) });
