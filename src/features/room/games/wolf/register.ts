import { screen } from "../../../../toolkit/PageStack";
import { game } from "../../session/games";
import type { Card } from "./dialogs/CardDialog";
import type { Choice } from "./dialogs/ChoiceModel";
import type { Grab } from "./dialogs/GrabModel";
import type { Hunt } from "./dialogs/KillModel";
import type { Timed } from "./dialogs/keepTime";
import type { Moment } from "./dialogs/MomentDialog";
import type { News } from "./dialogs/NewsDialog";
import type { Over } from "./dialogs/OverDialog";
import type { Votes } from "./dialogs/VotesDialog";

declare module "../../../../toolkit/PageStack" {
  interface Screens {
    "/wolf/grab": { args: Grab; gives: undefined };
    "/wolf/card": { args: Card; gives: undefined };
    "/wolf/choice": { args: Choice; gives: undefined };
    "/wolf/kill": { args: Hunt; gives: undefined };
    "/wolf/news": { args: News; gives: undefined };
    "/wolf/votes": { args: Votes; gives: undefined };
    "/wolf/moment": { args: { moment: Moment } & Timed; gives: undefined };
    "/wolf/over": { args: Over; gives: undefined };
  }
}

const whole = { kind: "viewer" } as const;
screen("/wolf/grab", () => import("./dialogs/GrabDialog"), whole);
screen("/wolf/card", () => import("./dialogs/CardDialog"), whole);
screen("/wolf/choice", () => import("./dialogs/ChoiceDialog"), whole);
screen("/wolf/kill", () => import("./dialogs/KillDialog"), whole);
screen("/wolf/news", () => import("./dialogs/NewsDialog"), whole);
screen("/wolf/votes", () => import("./dialogs/VotesDialog"), whole);
screen("/wolf/moment", () => import("./dialogs/MomentDialog"), { kind: "dialog" });
screen("/wolf/over", () => import("./dialogs/OverDialog"), whole);
game("wolf", () => import("./WolfTable"));
