import { registerManager } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { report } from "./premadeApi";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/matching": { args: { category: string } };
    "/matchConditions": { args: { category: string; isModify: boolean } };
  }
}

screen("/matching", () => import("./MatchingScreen"));
screen("/matchConditions", () => import("./ConditionSheet"), { kind: "sheet" });

registerManager("premade", {
  reportUserState({ rid, micState, playState, screenState, active = 0 }) {
    const form = { rid, mic_state: micState, play_state: playState, screen_state: screenState, active };
    report(form);
  },
});
