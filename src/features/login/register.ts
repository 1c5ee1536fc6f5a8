import { eventCenter } from "../../base/events";
import { type OutsideLogin, registerManager } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { PhoneUse, Profile } from "./loginApi";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/loginSheet": { args: { isBarrierDismissible: boolean } };
    "/loginHelp": { args: object };
    "/login": { args: { title: string; type: PhoneUse; path?: string | undefined } };
    "/loginVerify": { args: { mobile: string; type: PhoneUse; path?: string | undefined }; gives: "loginSuccess" };
    "/loginProfile": { args: object };
    "/loginProfile/gender": { args: Profile };
    "/loginProfile/birth": { args: Profile };
    "/intersetSet": { args: object };
  }
}

screen("/loginSheet", () => import("./sheet/LoginSheet"), { kind: "sheet" });
screen("/loginHelp", () => import("./sheet/LoginHelpScreen"));
screen("/login", () => import("./phone/PhoneLoginScreen"));
screen("/loginVerify", () => import("./phone/PhoneLoginVerifyScreen"));
screen("/loginProfile", () => import("./profile/NickAvatarScreen"));
screen("/loginProfile/gender", () => import("./profile/GenderScreen"));
screen("/loginProfile/birth", () => import("./profile/BirthScreen"));
screen("/intersetSet", () => import("./profile/InterestSetScreen"));

const outside = (app: "wechat" | "qq") => async (options: OutsideLogin) => {
  const { loginOutside } = await import("./outside/loginOutside");
  await loginOutside(app, options);
};

registerManager("login", {
  async show({ isBarrierDismissible = true } = {}) {
    if (stack.entries.some(({ name }) => name === "/loginSheet")) return;
    await stack.push("/loginSheet", { isBarrierDismissible });
  },
  loginByWechat: outside("wechat"),
  loginByQQ: outside("qq"),
  openPhoneLogin: ({ title, path, type = "login" }) => stack.push("/login", { title, path, type: type as PhoneUse }),
  openLoginProfile: ({ replace = false } = {}) => stack.push("/loginProfile", {}, replace && stack.top ? [stack.top] : []),
});

// what the old account had open must not stay in sight
eventCenter.addListener("event.logout", () => stack.popUntil("/"));
