/*
 * Registers the settings pages with the page stack, and offers the settings functions to other
 * features through the "settings" manager. Pages and the larger helpers are imported inside
 * functions, so loading this module does not load them. The two `declare module` blocks describe
 * to the type checker what the calls below them register.
 */
import { getManager, registerManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { showError } from "../../kit/dialogs/Toast";
import type { PhoneBindingType } from "../../kit/login/phoneBindingApi";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import { preloadScreen, registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { staticRoute } from "../../toolkit/staticRoute";
import { JuvenilesMode } from "./juveniles/JuvenilesMode";
import { isUsed } from "./lock/isUsed";

declare module "../../toolkit/PageStack" {
  // The keys are the paths that are registered below, so a new page needs an entry in both places.
  // Pages that need no values take `object`, and their openers push `{}`.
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
  // These members are merged into the interface in the managers module. The object given to
  // `registerManager` below supplies them.
  interface SettingsManager {
    initJuvenilesMode(): void;
    isJuvenilesModeActive(): boolean;
    /** Whether this user locks the app with a fingerprint or a face. */
    isUsed(uid: number): boolean;
    openSettingScreen(): PageResult;
    openBindScreen(): PageResult;
    openBindSafeMobileDialog(): PageResult;
    /** Logs in by a safe number: to the account `uid` ("check"), or to one that the user chooses ("select"). */
    openSafeMobileInputScreen(options: { type: "select" | "check"; uid: number }): PageResult;
    openHelpScreen(): PageResult;
    openAboutScreen(): PageResult;
    openIdAuth(): PageResult;
    /**
     * `id` is the user whose card is sent. `cid` narrows it to one of his skills, and a `tp` of 1
     * means a room.
     */
    share(id: number, options?: { cid?: number; tp?: number }): PageResult;
    /**
     * `to` is "wechat" or "qq". With another word, such as "sms", no card is loaded and nothing is
     * shared.
     */
    shareDirect(id: number, to: string, options?: { cid?: number; tp?: number }): PageResult;
    canUseBioLogin(): Promise<boolean>;
    authBio(): Promise<boolean>;
  }
}

// A static route is given only to pages whose arguments are plain `object`. A page such as
// "/bindChange" cannot be opened from its path alone, because it needs a number and a type.
registerScreen("/setting", () => import("./page/SettingScreen"), staticRoute("/setting"));
registerScreen("/blacklist", () => import("./blacklist/BlackListScreen"), staticRoute("/blacklist"));
registerScreen("/juveniles", () => import("./juveniles/JuvenilesScreen"), staticRoute("/juveniles"));
registerScreen("/juvenilesPlan", () => import("./juveniles/PlanScreen"));
registerScreen("/help", () => import("./help/HelpScreen"), staticRoute("/help"));
registerScreen("/about", () => import("./about/AboutScreen"), staticRoute("/about"));
registerScreen("/idCard", () => import("./identity/IdAuthScreen"), staticRoute("/idCard"));
registerScreen("/alipayAuth", () => import("./identity/AlipayAuthScreen"));
registerScreen("/accountSetting", () => import("./account/AccountSettingScreen"), staticRoute("/accountSetting"));
registerScreen("/bind", () => import("./phone/BindScreen"));
registerScreen("/bindChange", () => import("./phone/BindChangeScreen"));
registerScreen("/safeMobileInput", () => import("./phone/SafeMobileInputScreen"));
registerScreen("/safeMobileSelectUid", () => import("./phone/SafeMobileSelectUidScreen"));
// The one entry here that opens as a dialog instead of a full page.
registerScreen("/bindSafeMobile", () => import("./phone/BindSafeMobileDialog"), { kind: "dialog" });
registerScreen("/cancellation", () => import("./closing/ApplyCancellationScreen"), staticRoute("/cancellation"));
registerScreen("/verifyPhone", () => import("./closing/VerifyPhoneNumScreen"));

registerManager("settings", {
  // Without a login the login page is shown instead. The other openers here make no such check.
  openSettingScreen: () => (Session.isLogined ? stack.push("/setting", {}) : getManager("login").show()),
  isJuvenilesModeActive: JuvenilesMode.isActive,
  // `void` leaves the caller nothing to wait for, and `reportError` receives a failed import.
  initJuvenilesMode: () =>
    void import("./juveniles/JuvenilesProtector").then(({ enforceYouthMode }) => enforceYouthMode(), reportError),
  openHelpScreen: () => stack.push("/help", {}),
  openAboutScreen: () => stack.push("/about", {}),
  openIdAuth: () => stack.push("/idCard", {}),
  openBindScreen: () => stack.push("/bind", {}),
  openSafeMobileInputScreen: ({ type, uid }) => stack.push("/safeMobileInput", { type, uid }),
  // If the preload fails, this rejects before anything is pushed, so no empty dialog appears.
  async openBindSafeMobileDialog() {
    // loaded first, because the dialog opens without a tap and must not block the user meanwhile
    await preloadScreen("/bindSafeMobile");
    await stack.push("/bindSafeMobile", {});
  },
  isUsed,
  // The module is loaded at the first call of either function, and later calls get the same loaded
  // module.
  canUseBioLogin: async () => (await import("./lock/LocalAuth")).LocalAuth.canUseBioLogin(),
  authBio: async () => (await import("./lock/LocalAuth")).LocalAuth.authBio(),
  // The `catch` stands at the end of the chain, so it shows errors of the import as well as those
  // of `shareUser`.
  share: (...card) =>
    abortIfLeft(import("./share/share"))
      .then(({ shareUser }) => shareUser(...card))
      .catch(showError),
  // Passes `id`, `to` and the options on in the same order, so the parameters of `shareDirect`
  // must keep matching the interface above.
  shareDirect: (...card) =>
    abortIfLeft(import("./share/share"))
      .then(({ shareDirect }) => shareDirect(...card))
      .catch(showError),
});
