/*
 * Makes the game's table and its two result dialogs known by name. The import functions put off
 * loading their modules until they are called, and the declaration types each dialog's arguments.
 */
import { registerScreen } from "../../../../toolkit/PageStack";
import { registerGame } from "../../session/games";
import type { GameResult, VoteResult } from "./results/readResult";

declare module "../../../../toolkit/PageStack" {
  interface Screens {
    "/under/vote": { args: VoteResult; gives: undefined };
    "/under/result": { args: GameResult; gives: undefined };
  }
}

registerScreen("/under/vote", () => import("./results/DisplayVoteResult"), { kind: "dialog" });
registerScreen("/under/result", () => import("./results/DisplayUnderResult"), { kind: "dialog" });
registerGame("under", () => import("./UnderTable"));
