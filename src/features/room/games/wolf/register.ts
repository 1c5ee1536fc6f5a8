/*
 * Makes the game's dialogs and its table known to the app when this module is loaded. The type
 * declaration ties each path to the arguments its dialog takes, and the calls below tie the same
 * paths to the modules that draw them. The imports above are types only, so they load no dialog
 * code.
 */
import { registerScreen } from "../../../../toolkit/PageStack";
import { registerGame } from "../../session/games";
import type { CardDialogArgs } from "./dialogs/CardDialog";
import type { ChoiceDialogArgs } from "./dialogs/ChoiceModel";
import type { RoleBidArgs } from "./dialogs/GrabModel";
import type { KillDialogArgs } from "./dialogs/KillModel";
import type { MomentDialogKind } from "./dialogs/MomentDialog";
import type { NewsDialogArgs } from "./dialogs/NewsDialog";
import type { GameOverArgs } from "./dialogs/OverDialog";
import type { CountdownArgs } from "./dialogs/startDialogCountdown";
import type { VotesDialogArgs } from "./dialogs/VotesDialog";

/**
 * Merges the paths into the shared map of screens. A new dialog needs an entry here and a
 * registration below, with the same path.
 */
declare module "../../../../toolkit/PageStack" {
  interface Screens {
    "/wolf/grab": { args: RoleBidArgs; gives: undefined };
    "/wolf/card": { args: CardDialogArgs; gives: undefined };
    "/wolf/choice": { args: ChoiceDialogArgs; gives: undefined };
    "/wolf/kill": { args: KillDialogArgs; gives: undefined };
    "/wolf/news": { args: NewsDialogArgs; gives: undefined };
    "/wolf/votes": { args: VotesDialogArgs; gives: undefined };
    "/wolf/moment": { args: { moment: MomentDialogKind } & CountdownArgs; gives: undefined };
    "/wolf/over": { args: GameOverArgs; gives: undefined };
  }
}

/**
 * Without "as const" the kind would widen to string and no longer match a literal type.
 */
const whole = { kind: "viewer" } as const;
// The import sits in a function, so the module is loaded when that function is called and not at
// registration.
registerScreen("/wolf/grab", () => import("./dialogs/GrabDialog"), whole);
registerScreen("/wolf/card", () => import("./dialogs/CardDialog"), whole);
registerScreen("/wolf/choice", () => import("./dialogs/ChoiceDialog"), whole);
registerScreen("/wolf/kill", () => import("./dialogs/KillDialog"), whole);
registerScreen("/wolf/news", () => import("./dialogs/NewsDialog"), whole);
registerScreen("/wolf/votes", () => import("./dialogs/VotesDialog"), whole);
registerScreen("/wolf/moment", () => import("./dialogs/MomentDialog"), { kind: "dialog" });
registerScreen("/wolf/over", () => import("./dialogs/OverDialog"), whole);
registerGame("wolf", () => import("./WolfTable"));
