import { reaction } from "mobx";
import { eventCenter } from "../base/events";
import { getManager } from "../base/managers";
import { Util } from "../base/phone/Util";
import { isUnheardOf } from "../base/requests/XhrError";
import { Session } from "../base/session/Session";
import { tellHere } from "./appApi";

/** An order may have changed while the app lay open: only a touch shows that somebody is there. */
let isNews = false;
let isUnwanted = false;

// Whoever never looks pays for nothing by his silence, and no money comes in where youth mode is on: the service has to know.
function tell() {
  isNews = false;
  if (isUnwanted) return;
  tellHere(getManager("settings").isJuvenilesModeActive()).catch((error) => {
    isUnwanted = isUnheardOf(error);
    isNews = true; // his next touch tells it
  });
}

reaction(
  () => Util.isAppActive && Session.isLogined && `${Session.uid} ${getManager("settings").isJuvenilesModeActive()}`,
  (user) => user && tell(),
  { fireImmediately: true },
);

eventCenter.always("Order.Change", () => (isNews = true));
addEventListener("pointerdown", () => isNews && Session.isLogined && tell(), { capture: true, passive: true });
