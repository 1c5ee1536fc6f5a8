import { action, observable } from "mobx";
import { overlays } from "../../toolkit/overlays";
import { deployment } from "../deployment";
import { eventCenter } from "../events";
import { R } from "../R";
import { toDouble, toInt } from "../read";
import { md5 } from "../requests/md5";
import { Config, setting } from "./Config";
import { Constant } from "./Constant";
import { platform } from "./platform";

declare module "../events" {
  interface EventMap {
    "System.Verify.Changed": undefined;
    "System.AppLifecycleState": undefined;
  }
}

const editions: Record<string, { android: string; ios: string }> = deployment.appIds;

type AppState = "resumed" | "inactive" | "paused" | "detached";

/** "1" once the service has said that no app store reviews this build. */
const reviewOver = setting("review.over", { of: "phone", secret: false });
const shown = observable({ appState: "resumed" as AppState });
const hiddenInReview = [17, 23, 25, 32, 34, 38, 42];

/** Whether an app store reviews this build, whether the user sees the app, and texts that depend on the platform. */
export class Util {
  /** Whether an app store reviews this build, which hides some features. True until the service has denied it. */
  static get isVerify() {
    return Config.get(reviewOver) !== "1";
  }
  static set isVerify(on: boolean) {
    const was = Util.isVerify;
    Config.set(reviewOver, on ? "0" : "1");
    if (on !== was) eventCenter.emit("System.Verify.Changed");
  }
  static get isAndroidVerify() {
    return platform === "android" && Util.isVerify;
  }
  /** Whether the service has ever told if this build is under review. */
  static get isVerifyKnown() {
    return Config.get(reviewOver) !== undefined;
  }
  static unverifiedSkill = (id: unknown) => Util.isVerify && hiddenInReview.includes(toInt(id));

  static get appState() {
    return shown.appState;
  }
  /** Changes the state and emits its event in one step, so that the lock covers the app before it is drawn. */
  static set appState(state: AppState) {
    action(() => {
      shown.appState = state;
      eventCenter.emit("System.AppLifecycleState");
    })();
  }
  /** Whether the user sees the app. False while the app's lock screen covers it. */
  static get isAppActive() {
    return shown.appState === "resumed" && !overlays.isLocked;
  }

  static get appName() {
    return platform === "android" ? Constant.androidAppName : R.string("base_app_name");
  }
  static get coin() {
    return R.string(platform === "ios" ? "base_coin" : "base_yuan");
  }
  static get isQuorin() {
    return Constant.packageName === editions.quorin?.[platform];
  }
  static get isOrbelune() {
    return Constant.packageName === editions.orbelune?.[platform];
  }
  static parseInt = toInt;
  static parseDouble = toDouble;
  static md5Encryption = (text: string) => md5(text);
}
