import { StrictMode } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import * as BootScreen from "./app/boot/BootScreen";
import { guardApp } from "./app/guard";
import "./app/listeners";
import "./app/home/homeManager";
import "./app/mainManager";
import { moveAway, wantedHere } from "./app/Moved";
import { registerNativeSides } from "./app/nativeSides";
import { reportStart } from "./app/reportStart";
import { startFailed } from "./app/startFailed";
import { appNavigatorObserver } from "./base/appNavigatorObserver";
import { Config, type Key } from "./base/Config";
import { DeviceInfo } from "./base/DeviceInfo";
import { deployment, start as page } from "./base/deployment";
import { LocalStorage } from "./base/LocalStorage";
import { checkDomain, restoreDomain } from "./base/mainDomain";
import { getManager } from "./base/managers";
import "./base/AudioPlayHelper";
import "./base/digits.css";
import { device, platform } from "./base/platform";
import { Session } from "./base/Session";
import { Constant } from "./base/System";
import { watchPhone } from "./base/stateObservers";
import { setCurrentTheme } from "./base/theme";
import "./base/theme.css";
import { startBackground } from "./device/background";
import { checkUpgrade, offerNewBuild } from "./kit/upgrade/offerUpgrade";
import { Bugly } from "./link/Bugly";
import { CachedNames } from "./link/CachedNames";
import { Im } from "./link/im/Im";
import { VqWebSocket } from "./link/VqWebSocket";
import { tieBrowserBack } from "./toolkit/browserBack";
import { keepBuild } from "./toolkit/keepBuild";
import { screen } from "./toolkit/PageStack";
import { PhoneFrame } from "./toolkit/PhoneFrame";
import "./toolkit/pressable.css";
import { stack } from "./toolkit/stack";
import { sleep } from "./toolkit/timers";

declare module "./toolkit/PageStack" {
  interface Screens {
    "/": { args: object };
  }
}

registerNativeSides();
Bugly.setup();
import.meta.glob("./features/*/register.ts", { eager: true });
screen("/", async () => BootScreen); // it comes with this script: a chunk of its own would be one more round trip

async function start() {
  await wantedHere();
  await Promise.all([Config.init(), DeviceInfo.init(Constant.packageName)]);
  for (const [key, value] of Object.entries(page.settings ?? {})) Config.set(key as Key, value).catch(reportError);
  restoreDomain();
  await Session.setValues(page.account);
  setCurrentTheme(deployment.palette);
  watchPhone();
  appNavigatorObserver.watch(stack);
  void VqWebSocket.instance;
  void CachedNames.instance;

  stack.push("/", {});
  if (import.meta.env.DEV) await import("./gallery/register");
  stack.openLink(location.pathname);
  tieBrowserBack(stack);
  guardApp();
  flushSync(() =>
    createRoot(document.getElementById("root") as HTMLElement).render(
      <StrictMode>
        <PhoneFrame pull={platform === "android"} />
      </StrictMode>,
    ),
  );
}

/** What is heavy comes when the first screen stands. */
async function goOn() {
  await sleep(100);
  startBackground(device, { moved: moveAway });
  LocalStorage.init().catch(reportError);
  Im.init();
  reportStart();
  checkDomain().catch(reportError);
  keepBuild(offerNewBuild).catch(reportError);
  checkUpgrade().catch((error) => console.warn("Nobody knows of a newer package", error));
  getManager("settings").initJuvenilesMode();
  await sleep(900);
  const { askAtStart } = await import("./app/askAtStart");
  await askAtStart();
}

start().then(() => goOn().catch(reportError), startFailed);
