import { StrictMode } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import * as BootScreen from "./app/boot/BootScreen";
import { initPhoneInfo } from "./app/initPhoneInfo";
import { waitWhileReplaced } from "./app/replacedPage";
import { showStartFailure } from "./app/showStartFailure";
import { startAppLock } from "./app/startAppLock";
import { pageConfig } from "./base/deployment";
import { Config, type ConfigKey } from "./base/phone/Config";
import { platform } from "./base/phone/platform";
import { watchPhone } from "./base/phone/stateObservers";
import { appNavigatorObserver } from "./base/reports/appNavigatorObserver";
import { restoreDomain } from "./base/requests/mainDomain";
import { Session } from "./base/session/Session";
import { Bugly } from "./link/Bugly";

// imported for their side effects
import "./app/home/homeManager";
import "./app/listeners";
import "./app/mainManager";
import "./base/media/AudioPlayHelper";
import "./base/look/digits.css";
import "./base/look/theme.css";
import "./toolkit/pressable.css";

// after the global styles, which the phone's frame builds on
import { syncBrowserHistory } from "./toolkit/browserHistory";
import { importOrReload } from "./toolkit/importOrReload";
import { isFailedDownload } from "./toolkit/isFailedDownload";
import { registerScreen } from "./toolkit/PageStack";
import { PhoneFrame } from "./toolkit/PhoneFrame";
import { stack } from "./toolkit/stack";
import { sleep } from "./toolkit/timers";

declare module "./toolkit/PageStack" {
  interface Screens {
    "/": { args: object };
  }
}

Bugly.setup();
import.meta.glob("./features/*/register.ts", { eager: true });
registerScreen("/", async () => BootScreen); // part of this script, because a chunk of its own would be one more round trip

async function start() {
  await waitWhileReplaced();
  await Promise.all([Config.init(), initPhoneInfo()]);
  for (const [key, value] of Object.entries(pageConfig.settings ?? {})) Config.set(key as ConfigKey, value);
  restoreDomain();
  if (pageConfig.account) await Session.setValues(pageConfig.account);
  watchPhone();
  appNavigatorObserver.watch(stack);

  stack.push("/", {});
  if (import.meta.env.MODE !== "production" && /gallery/.test(location.href)) await import("./gallery/register");
  stack.openLink(location.pathname);
  syncBrowserHistory(stack);
  startAppLock();
  flushSync(() =>
    createRoot(document.getElementById("root") as HTMLElement).render(
      <StrictMode>
        <PhoneFrame pull={platform === "android"} />
      </StrictMode>,
    ),
  );
}

/** Loads the rest of the app after the first screen. Tries again until it succeeds, as the connection may be bad. */
async function goOn(): Promise<void> {
  const load = () => import("./app/afterFirstScreen");
  const throwFault = (error: unknown) => {
    if (!isFailedDownload(error)) throw error;
  };
  await sleep(100);
  let rest = await load().catch(throwFault);
  while (!rest) {
    await sleep(3000);
    rest = await importOrReload(load).catch(throwFault);
  }
  return rest.afterFirstScreen();
}

start().then(() => goOn().catch(reportError), showStartFailure);
