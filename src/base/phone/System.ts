import { action, observable } from "mobx";
import { isFamily, isSystemUser } from "../../../wire/numbers";
import { deployment, start, withPort } from "../deployment";
import { eventCenter } from "../events";
import { imageUrl } from "../media/imageUrl";
import { R } from "../R";
import { toDouble, toInt } from "../read";
import { md5 } from "../requests/md5";
import { isLoopback } from "../requests/ownDomains";
import { MainChannel } from "./MainChannel";
import { platform } from "./platform";

declare module "../events" {
  interface EventMap {
    "System.Verify.Changed": undefined;
    "System.AppLifecycleState": undefined;
  }
}

type AppState = "resumed" | "inactive" | "paused" | "detached";

const serviceAccounts = {
  systemNotify: [100000000],
  notice: [100000015, 100000021],
  orderNotify: [100000014],
  online: [100000016, 100000017, 100000018, 100000019, 100000020, 100000022],
  service: [1, 2, 3, 9, 10, 11, 12, 13, 16, 17, 18, 19, 20, 21, 22].map((number) => 100000000 + number),
};

/** Where the service is, and which accounts are its own. Addresses follow a change of the main domain at once. */
export class System {
  static mainDomain = deployment.mainDomain;
  static useCustomPort = deployment.useCustomPort;
  static userHttps = deployment.userHttps;

  static get domain() {
    return `${System.#scheme}://api.${System.domainPortHttps}/`;
  }
  static get payDomain() {
    return `${System.#scheme}://pay.${System.domainPortHttps}/`;
  }
  static get logDomain() {
    return `http://log.${System.mainDomain}${System.useCustomPort ? `:${start.ports.log}` : ""}/`;
  }
  static get webSocketDomain() {
    return `${System.#socketScheme}://websocket.${System.mainDomain}:${start.ports.room}`;
  }
  static get webSocketKeepDomain() {
    return `${System.#socketScheme}://websocket.${System.mainDomain}:${start.ports.app}`;
  }
  static get exposureDomain() {
    return Util.isQuorin ? withPort(deployment.exposureAddress) : `http://api.${System.mainDomain}:2355`;
  }
  /** The service's own web pages. They never share a host with the client. */
  static get webDomain() {
    return `${System.#scheme}://pc.${System.domainPortHttps}/`;
  }
  /** Offers newer packages to phone apps. */
  static get upDomain() {
    return `${System.#scheme}://up.${System.domainPortHttps}/`;
  }
  /** For hosts that others build. */
  static get domainPortHttps() {
    return System.mainDomain + (System.useCustomPort ? `:${start.ports.api}` : "");
  }
  static get #scheme() {
    return System.userHttps ? "https" : "http";
  }
  /** In the clear only to this very machine. */
  static get #socketScheme() {
    return isLoopback(System.mainDomain) ? "ws" : "wss";
  }

  /** Where files lie that stay on this device. */
  static documentsDirectory = "/documents";

  static getUserSmallIcon = (path: string) => imageUrl(path, "!head375");
  static isAndroid = platform === "android";

  static isSystemUser = isSystemUser;
  /** Groups of lower ids have no picture but the faces of their members. */
  static isFamily = isFamily;
  static isChatSystemNotify = (uid: number) => serviceAccounts.systemNotify.includes(uid);
  static isChatNotice = (uid: number) => serviceAccounts.notice.includes(uid);
  static isChatOrderNotify = (uid: number) => serviceAccounts.orderNotify.includes(uid);
  static isChatOnline = (uid: number) => serviceAccounts.online.includes(uid);
  static isChatService = (uid: number) => serviceAccounts.service.includes(uid);
}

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

/** What the host says of its package. Read once at start-up. */
export const Constant = {
  packageName: "",
  appVersion: "",
  versionName: "",
  versionCode: "",
  androidAppName: "Quorin",
  isDevMode: false,

  async init() {
    const { APPLICATION_ID, VERSION_CODE, VERSION_NAME } = await MainChannel.getBuildConfig();
    Constant.packageName = APPLICATION_ID;
    Constant.versionName = VERSION_NAME;
    Constant.versionCode = `${VERSION_CODE}`;
    Constant.appVersion = platform === "ios" ? `${VERSION_NAME}.${VERSION_CODE}` : VERSION_NAME;
  },
};
