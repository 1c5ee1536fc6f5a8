import { eventCenter } from "../../base/events";
import { Session } from "../../base/session/Session";
import type { Gifts } from "../../kit/prize/Gifts";
import { registerScreen } from "../../toolkit/PageStack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    /** `note` speaks of all things together, as of a pack. */
    "/prizes": { args: { title: string; note?: string; gifts: Gifts[] } };
  }
}

registerScreen("/prizes", () => import("./PrizesDialog"), { kind: "dialog" });

/** What is meant for one account must not reach the next one, however long its code takes to come. */
function forWhoIsHere(act: (rewards: typeof import("./rewards")) => unknown) {
  const { uid } = Session;
  import("./rewards").then((rewards) => uid > 0 && uid === Session.uid && act(rewards)).catch(reportError);
}

/** Some tell only that something waits, and bring nothing. */
eventCenter.addPermanentListener("Websocket.Event.Message", (push) => {
  if (push.name.startsWith("on.") && Session.isLogined) forWhoIsHere(({ handleRewardPush }) => handleRewardPush(push));
});
eventCenter.addPermanentListener("Show.New.User.Package", () => forWhoIsHere(({ openNewPack }) => openNewPack()));
