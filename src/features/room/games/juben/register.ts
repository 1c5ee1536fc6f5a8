import { screen } from "../../../../toolkit/PageStack";
import { game } from "../../session/games";
import type { Clue, Outcome, Turn } from "./jubenApi";

declare module "../../../../toolkit/PageStack" {
  interface Screens {
    /** It rises out of the place where it was found. */
    "/juben/clue": { args: { clue: Clue; from: string } };
    "/juben/result": { args: Outcome };
    "/juben/notice": { args: { rid: number } };
    "/juben/truth": { args: { jid: number } };
    "/juben/clues": { args: Turn };
    "/juben/notes": { args: { rid: number; jid: number } };
  }
}

screen("/juben/clue", () => import("./dialogs/ClueDialog"), { kind: "dialog" });
screen("/juben/result", () => import("./dialogs/ResultDialog"), { kind: "dialog" });
screen("/juben/notice", () => import("./dialogs/NoticeDialog"), { kind: "dialog" });
screen("/juben/truth", () => import("./sheets/TruthSheet"), { kind: "sheet" });
screen("/juben/clues", () => import("./sheets/CluesSheet"), { kind: "sheet" });
screen("/juben/notes", () => import("./sheets/NotesSheet"), { kind: "sheet" });
game("juben", () => import("./JubenTable"));
