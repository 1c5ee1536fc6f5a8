import { screen } from "../../../../toolkit/PageStack";
import { game } from "../../session/games";
import type { GameResult, VoteResult } from "./results/readResult";

declare module "../../../../toolkit/PageStack" {
  interface Screens {
    "/under/vote": { args: VoteResult; gives: undefined };
    "/under/result": { args: GameResult; gives: undefined };
  }
}

screen("/under/vote", () => import("./results/DisplayVoteResult"), { kind: "dialog" });
screen("/under/result", () => import("./results/DisplayUnderResult"), { kind: "dialog" });
game("under", () => import("./UnderTable"));
