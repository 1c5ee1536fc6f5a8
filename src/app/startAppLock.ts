import { clock } from "../base/clock";
import { eventCenter } from "../base/events";
import { getManager } from "../base/managers";
import { platform } from "../base/phone/platform";
import { Util } from "../base/phone/Util";
import { DataRepository } from "../base/session/DataRepository";
import { Session } from "../base/session/Session";
import type { Stopwatch } from "../device/Clock";
import { loadAccountAtStart } from "./loadAccountAtStart";
import { BioBlock } from "./lock/BioBlock";
import { followShareCode } from "./shareCode";

const minute = 60_000;
let paused: Stopwatch | undefined;

const locks = () => Session.uid > 0 && !BioBlock.isShown && getManager("settings").isUsed(Session.uid);

function goOn() {
  if (!Session.isLogined) return;
  loadAccountAtStart();
  if (platform === "ios") getManager("pay").initIAP().catch(reportError);
}

/** Called when the user returns to the app. */
function resume() {
  const away = !!paused && paused.atMost() > minute;
  if (away && platform !== "android" && locks()) {
    paused = undefined;
    BioBlock.show();
  }
  followShareCode().catch(reportError);
  if (Session.uid > 0 && Session.getInt("deleted") >= 2) DataRepository.sync(); // reloads a banned account, whose ban may be over
}

/**
 * Locks the app at its start, if the user has chosen that. Called before the first screen is drawn, so that nothing is visible.
 */
export function startAppLock() {
  if (locks()) BioBlock.show(goOn);
  else goOn();
  eventCenter.addPermanentListener("System.AppLifecycleState", () => {
    if (Util.appState === "paused") paused = clock.start();
    if (Util.appState === "resumed") resume();
  });
}
