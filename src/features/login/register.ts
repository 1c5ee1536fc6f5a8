/*
 * Connects the login feature to the app: it registers the screens, provides the "login" manager
 * and listens to login and logout. The code of each screen is imported on demand. `show` stores
 * what the user wanted to see, and `resume` opens it after the login, or for a new account after
 * the interests page. The stored text message code is forgotten at a login.
 */
import { eventCenter } from "../../base/events";
import { type OutsideLogin, registerManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { showError } from "../../kit/dialogs/Toast";
import type { SmsCodePurpose } from "../../kit/login/smsApi";
import type { Gifts } from "../../kit/prize/Gifts";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import { registerScreen, type Screens } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { SignUpProfile } from "./loginApi";
import { sentCodeStore } from "./phone/sentCodeStore";

/**
 * Adds these names to the page stack's own interface, so that `stack.push` checks the arguments of
 * each screen. `gives` is the type of result that the page can return.
 */
declare module "../../toolkit/PageStack" {
  interface Screens {
    "/loginSheet": { args: { isBarrierDismissible: boolean } };
    "/loginHelp": { args: object };
    "/loginPackage": { args: { gifts: Gifts[]; wechat: boolean; qq: boolean } };
    "/login": { args: { title: string; type: SmsCodePurpose; note?: string | undefined } };
    "/loginVerify": { args: { mobile: string; type: SmsCodePurpose }; gives: "loginSuccess" };
    "/loginProfile": { args: object };
    "/loginProfile/gender": { args: Omit<SignUpProfile, "sex"> };
    "/loginProfile/birth": { args: SignUpProfile };
    "/intersetSet": { args: object };
  }
}

declare module "../../base/managers" {
  interface OutsideLogin {
    type?: "login" | "bind";
    /** Returns true if the caller has handled the account data itself. */
    onComplete?(data: unknown): boolean;
    onError?(text: string): void;
  }

  interface LoginManager {
    /** `next` opens what the user wanted to see. Called once he is logged in and has a profile. */
    show(options?: { isBarrierDismissible?: boolean; next?(): unknown }): PageResult;
    loginByQQ(options: OutsideLogin): PageResult;
    loginByWechat(options: OutsideLogin): PageResult;
    openPhoneLogin(options: { title: string; type?: SmsCodePurpose; note?: string }): PageResult;
    openLoginProfile(options?: { replace?: boolean }): PageResult;
    /** Deletes the stored number and token of a code by text message when the code expires. */
    expireSentCode(): void;
  }
}

registerScreen("/loginSheet", () => import("./sheet/LoginSheet"), { kind: "sheet" });
registerScreen("/loginPackage", () => import("./sheet/PackageDialog"), { kind: "dialog" });
registerScreen("/loginHelp", () => import("./sheet/LoginHelpScreen"));
registerScreen("/login", () => import("./phone/PhoneLoginScreen"));
// This page can be opened by its path alone. Its arguments then come from the stored code, and are
// undefined if that has expired or was already sent or taken over since the start.
registerScreen("/loginVerify", () => import("./phone/PhoneLoginVerifyScreen"), {
  link: () => "/loginVerify",
  args: (path) => (path === "/loginVerify" ? sentCodeStore.pending : undefined),
});
registerScreen("/loginProfile", () => import("./profile/NickAvatarScreen"));
registerScreen("/loginProfile/gender", () => import("./profile/GenderScreen"));
registerScreen("/loginProfile/birth", () => import("./profile/BirthScreen"));
registerScreen("/intersetSet", () => import("./profile/InterestSetScreen"));

/**
 * Undefined if no such page is open. It keeps the login sheet and the profile from being opened
 * twice.
 */
const opened = (name: keyof Screens) => stack.entries.find((entry) => entry.name === name);

/**
 * Loads the provider code at the first call. Errors of the import and of the login both end in
 * `showError`.
 */
const outside = (app: "wechat" | "qq") => (options: OutsideLogin) =>
  abortIfLeft(import("./outside/loginWithProvider"))
    .then(({ loginWithProvider }) => loginWithProvider(app, options))
    .catch(showError);

/**
 * What to open after the login. There is one at most, and each newly opened sheet replaces it.
 */
let goOn: (() => unknown) | undefined;

/** Opens what the user wanted to see before the login. A new account first completes its profile. */
function resume() {
  // A newcomer's `goOn` is kept here. At "event.login" nothing opens yet; when the interests page
  // ends, "Show.New.User.Package" calls this again and `next` runs, provided the account is no
  // newcomer by then.
  if (!Session.isLogined || Session.isNewcomer) return;
  // Cleared before the call, so that a later event does not run it again, and so that a `next`
  // which opens the sheet anew does not lose its own `goOn`.
  const next = goOn;
  goOn = undefined;
  next?.();
}
eventCenter.addPermanentListener("event.login", resume);
eventCenter.addPermanentListener("Show.New.User.Package", resume);

registerManager("login", {
  expireSentCode: sentCodeStore.expireInTime,
  async show({ isBarrierDismissible = true, next } = {}) {
    // An open sheet keeps the `next` it was opened with; that of the second call is dropped.
    if (opened("/loginSheet")) return;
    // Assigned even when undefined, which drops a wish left by a sheet that was closed without a
    // login.
    goOn = next;
    await stack.push("/loginSheet", { isBarrierDismissible });
  },
  loginByWechat: outside("wechat"),
  loginByQQ: outside("qq"),
  openPhoneLogin: ({ type = "login", ...page }) => stack.push("/login", { type, ...page }),
  async openLoginProfile({ replace = false } = {}) {
    // Uses the profile page that is already open, if any. Otherwise `replace` puts the new page in
    // place of the top one, and with an empty stack there is nothing to replace.
    const page = opened("/loginProfile") ?? stack.open("/loginProfile", {}, replace && stack.top ? [stack.top] : []);
    page.mayLeave = () => page.content.is === "failed"; // a new account needs its profile
    await page.result;
  },
});

// Can be passed without its object, because it refers to the store's variables and not to `this`.
eventCenter.addPermanentListener("event.login", sentCodeStore.forget);
// pages of the old account must not stay visible
eventCenter.addPermanentListener("event.logout", () => stack.popUntil("/"));
