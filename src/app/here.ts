import { reaction } from "mobx";
import { getManager } from "../base/managers";
import { Util } from "../base/phone/Util";
import { Session } from "../base/session/Session";
import { tellHere } from "./appApi";

/** Whoever never looks pays for nothing by his silence, and no money comes in where youth mode is on: the service has to know. */
reaction(
  () => Util.isAppActive && Session.isLogined && `${Session.uid} ${getManager("settings").isJuvenilesModeActive()}`,
  (user) => user && tellHere(getManager("settings").isJuvenilesModeActive()).catch(() => {}), // his next look tells it
  { fireImmediately: true },
);
