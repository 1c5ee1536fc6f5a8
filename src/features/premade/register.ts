import { screen } from "../../toolkit/PageStack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/matching": { args: { category: string } };
    "/matchConditions": { args: { category: string; isModify: boolean } };
  }
}

screen("/matching", () => import("./MatchingScreen"));
screen("/matchConditions", () => import("./ConditionSheet"), { kind: "sheet" });
