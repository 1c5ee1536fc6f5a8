import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { eventCenter } from "../../../base/events";
import { getManager, type OutsideLogin } from "../../../base/managers";
import { Util } from "../../../base/phone/Util";
import { reportStatistics } from "../../../base/reports/reports";
import { QQApp, WechatApp } from "../../../link/outsideApps";
import { PhoneAuth } from "../../../link/PhoneAuth";
import { type Entry, preloadScreen } from "../../../toolkit/PageStack";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { stack } from "../../../toolkit/stack";
import { loginWithProvider } from "../outside/loginWithProvider";
import { oneKeyLogin } from "../phone/oneKeyLogin";
import { offerWelcomeGifts } from "./offerWelcomeGifts";

export interface LoginWays {
  wechat: boolean;
  qq: boolean;
  oneKey: boolean;
}

/** Whether a way to log in is available. An error counts as no. */
const has = (answer: Promise<boolean>) => answer.catch(() => false);

function findWays(): SafePromise<LoginWays>;
async function findWays() {
  const [wechat, qq, oneKey] = await Promise.all([
    has(WechatApp.isInstalled()),
    has(QQApp.isInstalled()),
    (Util.isQuorin || Util.isOrbelune) && has(PhoneAuth.init()),
  ]);
  return { wechat, qq, oneKey };
}

/** The pages of the whole login, loaded while the user reads the first one. */
const steps = ["/login", "/loginVerify", "/loginProfile", "/loginProfile/gender", "/loginProfile/birth", "/intersetSet"] as const;

/** Whether the user has chosen a way to log in since the app started. */
let hasChosen = false;

export class LoginSheetModel {
  /** The possible ways to log in. Undefined until they are known. */
  ways: LoginWays | undefined = undefined;

  constructor(readonly entry: Entry<{ isBarrierDismissible: boolean }>) {
    makeAutoObservable(this, { entry: false, ways: observableRef }, { autoBind: true });
    const { isBarrierDismissible } = entry.args;
    entry.dismissible = isBarrierDismissible;
    if (!isBarrierDismissible) entry.mayLeave = () => false;
    eventCenter.addListener("event.login", () => entry.close(), entry.life);
    void entry.result.then(() => {
      reportStatistics("login.into");
      if (!hasChosen) offerWelcomeGifts(this.ways).catch((error) => console.warn("No pack can be shown", error));
    });
    void findWays().then((ways) => runInAction(() => (this.ways = ways)));
    for (const step of steps) preloadScreen(step);
  }

  wechat() {
    hasChosen = true;
    loginWithProvider("wechat", this.outside);
    reportStatistics("login.wechat.click");
  }

  qq() {
    hasChosen = true;
    loginWithProvider("qq", this.outside);
    reportStatistics("login.qq.click");
  }

  phone() {
    hasChosen = true;
    reportStatistics("login.phone.click");
    if (this.entry.dismissible) this.entry.close();
    if (this.ways?.oneKey) oneKeyLogin();
    else getManager("login").openPhoneLogin({ title: "" });
  }

  help() {
    hasChosen = true; // counts as a choice, because the help page leads to a login
    stack.push("/loginHelp", {}, this.entry.dismissible ? [this.entry as Entry] : []);
  }

  /** Options for a login with another app. If it fails, the sheet closes, unless it must stay open. */
  private get outside(): OutsideLogin {
    return { onError: () => this.entry.dismissible && this.entry.close() };
  }
}
