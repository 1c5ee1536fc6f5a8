/*
 * Makes the game and its pages known to the app as soon as the module is imported, because the
 * calls stand at the top level. Dynamic imports keep the code of the pages and the table out of
 * this module until their loaders run.
 */
import { registerScreen } from "../../../../toolkit/PageStack";
import { registerGame } from "../../session/games";
import type { Clue, JubenVoteOutcome, SearchTurn } from "./jubenApi";

/**
 * Adds the paths and their arguments to the page stack's types. This has no effect at run time, so
 * a new path also needs a `registerScreen` call.
 */
declare module "../../../../toolkit/PageStack" {
  interface Screens {
    /** Shows a clue. `from`: the searched place out of which the dialog grows, such as "scene 3". */
    "/juben/clue": { args: { clue: Clue; from: string } };
    "/juben/result": { args: JubenVoteOutcome };
    "/juben/notice": { args: { rid: number } };
    "/juben/truth": { args: { jid: number } };
    "/juben/clues": { args: SearchTurn };
    "/juben/notes": { args: { rid: number; jid: number } };
  }
}

registerScreen("/juben/clue", () => import("./dialogs/ClueDialog"), { kind: "dialog" });
registerScreen("/juben/result", () => import("./dialogs/ResultDialog"), { kind: "dialog" });
registerScreen("/juben/notice", () => import("./dialogs/NoticeDialog"), { kind: "dialog" });
registerScreen("/juben/truth", () => import("./sheets/TruthSheet"), { kind: "sheet" });
registerScreen("/juben/clues", () => import("./sheets/CluesSheet"), { kind: "sheet" });
registerScreen("/juben/notes", () => import("./sheets/NotesSheet"), { kind: "sheet" });
registerGame("juben", () => import("./JubenTable"));
