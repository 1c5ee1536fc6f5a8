import { getManager, registerManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { showError } from "../../kit/dialogs/Toast";
import type { PhoneBindingType } from "../../kit/login/boundApi";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import { preloadScreen, registerScreen } from "../../toolkit/PageStack";
import { plainLink } from "../../toolkit/plainLink";
import { stack } from "../../toolkit/stack";
import { JuvenilesMode } from "./juveniles/JuvenilesMode";
import { isUsed } from "./lock/isUsed";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/setting": { args: object };
    "/blacklist": { args: object };
    "/juveniles": { args: object };
    "/juvenilesPlan": { args: object };
    "/help": { args: object };
    "/about": { args: object };
    "/idCard": { args: object };
    "/alipayAuth": { args: { html: string } };
    "/accountSetting": { args: object };
    "/bind": { args: object };
    "/bindChange": { args: { mobile: string; type: PhoneBindingType } };
    "/safeMobileInput": { args: { type: "select" | "check"; uid: number } };
    "/safeMobileSelectUid": { args: { mobile: string; code: string } };
    "/bindSafeMobile": { args: object };
    "/cancellation": { args: object };
    "/verifyPhone": { args: { phone: string }; gives: boolean };
  }
}

declare module "../../base/managers" {
  interface SettingsManager {
    initJuvenilesMode(): void;
    isJuvenilesModeActive(): boolean;
    /** Whether this user locks the app with a fingerprint or a face. */
    isUsed(uid: number): boolean;
    openSettingScreen(): Opened;
    openBindScreen(): Opened;
    openBindSafeMobileDialog(): Opened;
    /** Logs in by a safe number: to the account `uid` ("check"), or to one that the user chooses ("select"). */
    openSafeMobileInputScreen(options: { type: "select" | "check"; uid: number }): Opened;
    openHelpScreen(): Opened;
    openAboutScreen(): Opened;
    openIdAuth(): Opened;
    share(id: number, options?: { cid?: number; tp?: number }): Opened;
    shareDirect(id: number, to: string, options?: { cid?: number; tp?: number }): Opened;
    canUseBioLogin(): Promise<boolean>;
    authBio(): Promise<boolean>;
  }
}

registerScreen("/setting", () => import("./page/SettingScreen"), plainLink("/setting"));
registerScreen("/blacklist", () => import("./blacklist/BlackListScreen"), plainLink("/blacklist"));
registerScreen("/juveniles", () => import("./juveniles/JuvenilesScreen"), plainLink("/juveniles"));
registerScreen("/juvenilesPlan", () => import("./juveniles/PlanScreen"));
registerScreen("/help", () => import("./help/HelpScreen"), plainLink("/help"));
registerScreen("/about", () => import("./about/AboutScreen"), plainLink("/about"));
registerScreen("/idCard", () => import("./identity/IdAuthScreen"), plainLink("/idCard"));
registerScreen("/alipayAuth", () => import("./identity/AlipayAuthScreen"));
registerScreen("/accountSetting", () => import("./account/AccountSettingScreen"), plainLink("/accountSetting"));
registerScreen("/bind", () => import("./phone/BindScreen"));
registerScreen("/bindChange", () => import("./phone/BindChangeScreen"));
registerScreen("/safeMobileInput", () => import("./phone/SafeMobileInputScreen"));
registerScreen("/safeMobileSelectUid", () => import("./phone/SafeMobileSelectUidScreen"));
registerScreen("/bindSafeMobile", () => import("./phone/BindSafeMobileDialog"), { kind: "dialog" });
registerScreen("/cancellation", () => import("./closing/ApplyCancellationScreen"), plainLink("/cancellation"));
registerScreen("/verifyPhone", () => import("./closing/VerifyPhoneNumScreen"));

registerManager("settings", {
  openSettingScreen: () => (Session.isLogined ? stack.push("/setting", {}) : getManager("login").show()),
  isJuvenilesModeActive: JuvenilesMode.isActive,
  initJuvenilesMode: () =>
    void import("./juveniles/JuvenilesProtector").then(({ guardJuveniles }) => guardJuveniles(), reportError),
  openHelpScreen: () => stack.push("/help", {}),
  openAboutScreen: () => stack.push("/about", {}),
  openIdAuth: () => stack.push("/idCard", {}),
  openBindScreen: () => stack.push("/bind", {}),
  openSafeMobileInputScreen: ({ type, uid }) => stack.push("/safeMobileInput", { type, uid }),
  async openBindSafeMobileDialog() {
    // loaded first, because the dialog opens without a tap and must not block the user meanwhile
    await preloadScreen("/bindSafeMobile");
    await stack.push("/bindSafeMobile", {});
  },
  isUsed,
  canUseBioLogin: async () => (await import("./lock/LocalAuth")).LocalAuth.canUseBioLogin(),
  authBio: async () => (await import("./lock/LocalAuth")).LocalAuth.authBio(),
  share: (...card) =>
    abortIfLeft(import("./share/share"))
      .then(({ shareUser }) => shareUser(...card))
      .catch(showError),
  shareDirect: (...card) =>
    abortIfLeft(import("./share/share"))
      .then(({ shareDirect }) => shareDirect(...card))
      .catch(showError),
});
