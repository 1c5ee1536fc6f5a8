/*
 * Makes the game and its two dialogs known to the app when this module is imported. The dynamic
 * imports keep their code out of the first load.
 */
import { registerScreen } from "../../../../toolkit/PageStack";
import { registerGame } from "../../session/games";
import type { Result } from "./results/ResultModel";
import type { GuessScore } from "./results/readGuessScore";

declare module "../../../../toolkit/PageStack" {
  // Merged into the interface of PageStack, so that the arguments passed with these two paths are
  // type-checked.
  interface Screens {
    "/guess/result": { args: Result; gives: undefined };
    "/guess/rank": { args: GuessScore[]; gives: undefined };
  }
}

registerScreen("/guess/result", () => import("./results/ResultDialog"), { kind: "dialog" });
registerScreen("/guess/rank", () => import("./results/RankDialog"), { kind: "dialog" });
registerGame("guess", () => import("./GuessTable"));
