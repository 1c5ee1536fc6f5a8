import { reaction } from "mobx";
import { eventCenter } from "../base/events";
import { getManager } from "../base/managers";
import { Util } from "../base/phone/Util";
import { Session } from "../base/session/Session";
import { tellHere } from "./appApi";

// Whoever never looks pays for nothing by his silence, and no money comes in where youth mode is on: the service has to know.
const tell = () => void tellHere(getManager("settings").isJuvenilesModeActive()).catch(() => {}); // his next look tells it

reaction(
  () => Util.isAppActive && Session.isLogined && `${Session.uid} ${getManager("settings").isJuvenilesModeActive()}`,
  (user) => user && tell(),
  { fireImmediately: true },
);

/** An order may have changed while the app lay open: only a touch shows that somebody is there. */
let isNews = false;
eventCenter.addListener("Order.Change", () => (isNews = true));
addEventListener(
  "pointerdown",
  () => {
    if (isNews && Session.isLogined) tell();
    isNews = false;
  },
  { capture: true, passive: true },
);
