import { reaction } from "mobx";
import { eventCenter } from "../base/events";
import { getManager } from "../base/managers";
import { Util } from "../base/phone/Util";
import { isUnsupportedRequest } from "../base/requests/XhrError";
import { Session } from "../base/session/Session";
import { reportPresence } from "./appApi";

/** An order may have changed while the app lay open: only a touch shows that somebody is there. */
let isNews = false;
let isUnwanted = false;

// Whoever never looks pays for nothing by his silence, and no money comes in where youth mode is on: the service has to know.
function tell() {
  isNews = false;
  if (isUnwanted) return;
  reportPresence(getManager("settings").isJuvenilesModeActive()).catch((error) => {
    isUnwanted = isUnsupportedRequest(error);
    isNews = true; // his next touch tells it
  });
}

reaction(
  () => Util.isAppActive && Session.isLogined && `${Session.uid} ${getManager("settings").isJuvenilesModeActive()}`,
  (user) => user && tell(),
  { fireImmediately: true },
);

eventCenter.addPermanentListener("Order.Change", () => (isNews = true));
addEventListener("pointerdown", () => isNews && Session.isLogined && tell(), { capture: true, passive: true });
