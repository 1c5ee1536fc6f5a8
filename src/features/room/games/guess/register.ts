import { screen } from "../../../../toolkit/PageStack";
import { game } from "../../session/games";
import type { Result } from "./results/ResultModel";
import type { Rank } from "./results/readRank";

declare module "../../../../toolkit/PageStack" {
  interface Screens {
    "/guess/result": { args: Result; gives: undefined };
    "/guess/rank": { args: Rank[]; gives: undefined };
  }
}

screen("/guess/result", () => import("./results/ResultDialog"), { kind: "dialog" });
screen("/guess/rank", () => import("./results/RankDialog"), { kind: "dialog" });
game("guess", () => import("./GuessTable"));
