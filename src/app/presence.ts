import { reaction } from "mobx";
import { eventCenter } from "../base/events";
import { getManager } from "../base/managers";
import { Util } from "../base/phone/Util";
import { isUnsupportedRequest } from "../base/requests/XhrError";
import { Session } from "../base/session/Session";
import { reportPresence } from "./appApi";

/** Whether the next touch has to report presence, because an order has changed or a report has failed. */
let isNews = false;
let isUnwanted = false;

// Reports that the user is here, which starts a buyer's deadlines, and whether youth mode forbids payments.
function tell() {
  isNews = false;
  if (isUnwanted) return;
  reportPresence(getManager("settings").isJuvenilesModeActive()).catch((error) => {
    isUnwanted = isUnsupportedRequest(error);
    isNews = true; // reported again with the next touch
  });
}

reaction(
  () => Util.isAppActive && Session.isLogined && `${Session.uid} ${getManager("settings").isJuvenilesModeActive()}`,
  (user) => user && tell(),
  { fireImmediately: true },
);

eventCenter.addPermanentListener("Order.Change", () => (isNews = true));
addEventListener("pointerdown", () => isNews && Session.isLogined && tell(), { capture: true, passive: true });
