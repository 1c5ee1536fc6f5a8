import { registerManager } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

/** Whose card is shown over which room. */
export interface Card {
  uid: number;
  rid: number;
  /** He has left the game that he is shown for. */
  isOffline?: boolean;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/imageFloat": { args: Card };
  }
}

screen("/imageFloat", () => import("./card/ImageFloatScreen"), { kind: "sheet" });

registerManager("personaldata", {
  openImageFloatScreenDisplayModalBottomSheet: (uid, { rid, isOffline = false }) =>
    stack.push("/imageFloat", { uid, rid, isOffline }),
});
