import { registerScreen } from "../../../../toolkit/PageStack";
import { registerGame } from "../../session/games";
import type { Result } from "./results/ResultModel";
import type { GuessRanking } from "./results/readRank";

declare module "../../../../toolkit/PageStack" {
  interface Screens {
    "/guess/result": { args: Result; gives: undefined };
    "/guess/rank": { args: GuessRanking[]; gives: undefined };
  }
}

registerScreen("/guess/result", () => import("./results/ResultDialog"), { kind: "dialog" });
registerScreen("/guess/rank", () => import("./results/RankDialog"), { kind: "dialog" });
registerGame("guess", () => import("./GuessTable"));
