import { action, observable } from "mobx";
import { deployment } from "../deployment";
import { eventCenter } from "../events";
import { R } from "../R";
import { toDouble, toInt } from "../read";
import { md5 } from "../requests/md5";
import { Constant } from "./Constant";
import { platform } from "./platform";

declare module "../events" {
  interface EventMap {
    "System.Verify.Changed": undefined;
    "System.AppLifecycleState": undefined;
  }
}

type AppState = "resumed" | "inactive" | "paused" | "detached";

const reviewed = observable({ isVerify: true, isAndroidVerify: true, appState: "resumed" as AppState }, {}, { deep: false });
const hiddenInReview = [17, 23, 25, 32, 34, 38, 42];

/** Review flags, the app's state in front of its user, and words that differ by platform. */
export class Util {
  /** A store reviews this build: some things stay hidden. */
  static get isVerify() {
    return reviewed.isVerify;
  }
  static set isVerify(on: boolean) {
    if (on === reviewed.isVerify) return;
    action(() => (reviewed.isVerify = on))();
    eventCenter.emit("System.Verify.Changed");
  }
  static get isAndroidVerify() {
    return platform === "android" && reviewed.isAndroidVerify;
  }
  static set isAndroidVerify(on: boolean) {
    if (on === reviewed.isAndroidVerify) return;
    action(() => (reviewed.isAndroidVerify = on))();
    eventCenter.emit("System.Verify.Changed");
  }
  static unverifiedSkill = (id: unknown) => reviewed.isVerify && hiddenInReview.includes(toInt(id));

  static get appState() {
    return reviewed.appState;
  }
  static set appState(state: AppState) {
    action(() => (reviewed.appState = state))();
    eventCenter.emit("System.AppLifecycleState");
  }
  static get isAppActive() {
    return reviewed.appState === "resumed";
  }

  static get appName() {
    return platform === "android" ? Constant.androidAppName : R.string("base_app_name");
  }
  static get coin() {
    return R.string(platform === "ios" ? "base_coin" : "base_yuan");
  }
  static get isQuorin() {
    return Constant.packageName === deployment.appIds.quorin[platform];
  }
  static get isOrbelune() {
    return Constant.packageName === deployment.appIds.orbelune[platform];
  }
  static parseInt = toInt;
  static parseDouble = toDouble;
  static md5Encryption = (text: string) => md5(text);
}
