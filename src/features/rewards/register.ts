import { eventCenter } from "../../base/events";
import { Session } from "../../base/session/Session";
import type { Gifts } from "../../kit/prize/Gifts";
import { registerScreen } from "../../toolkit/PageStack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    /** `note`: a text about all gifts together, as for a welcome pack. */
    "/prizes": { args: { title: string; note?: string; gifts: Gifts[] } };
  }
}

registerScreen("/prizes", () => import("./PrizesDialog"), { kind: "dialog" });

/** Runs an action once its code has loaded, unless another account has logged in meanwhile. */
function forWhoIsHere(act: (rewards: typeof import("./rewards")) => unknown) {
  const { uid } = Session;
  import("./rewards").then((rewards) => uid > 0 && uid === Session.uid && act(rewards)).catch(reportError);
}

/** Handles all pushes about rewards. Some bring no data, and only tell that a reward waits. */
eventCenter.addPermanentListener("Websocket.Event.Message", (push) => {
  if (push.name.startsWith("on.") && Session.isLogined) forWhoIsHere(({ handleRewardPush }) => handleRewardPush(push));
});
eventCenter.addPermanentListener("Show.New.User.Package", () => forWhoIsHere(({ openNewPack }) => openNewPack()));
