import { getManager, registerManager } from "../../base/managers";
import { Session } from "../../base/Session";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { JuvenilesMode } from "./juveniles/JuvenilesMode";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/setting": { args: object };
    "/blacklist": { args: object };
    "/juveniles": { args: object };
    "/juvenilesPlan": { args: object };
    "/juvenilesBlock": { args: { limit: "night" | "day" } };
    "/help": { args: object };
    "/about": { args: object };
    "/idCard": { args: object };
    "/alipayAuth": { args: { html: string } };
  }
}

/** A page that says all by its name. */
const plain = (address: string) => ({
  link: () => address,
  args: (path: string) => (path === address ? {} : undefined),
});

screen("/setting", () => import("./page/SettingScreen"), plain("/setting"));
screen("/blacklist", () => import("./blacklist/BlackListScreen"), plain("/blacklist"));
screen("/juveniles", () => import("./juveniles/JuvenilesScreen"), plain("/juveniles"));
screen("/juvenilesPlan", () => import("./juveniles/PlanScreen"));
screen("/juvenilesBlock", () => import("./juveniles/BlockDialog"), { kind: "dialog" });
screen("/help", () => import("./help/HelpScreen"), plain("/help"));
screen("/about", () => import("./about/AboutScreen"), plain("/about"));
screen("/idCard", () => import("./identity/IdAuthScreen"), plain("/idCard"));
screen("/alipayAuth", () => import("./identity/AlipayAuthScreen"));

registerManager("settings", {
  openSettingScreen: () => (Session.isLogined ? stack.push("/setting", {}) : getManager("login").show()),
  isJuvenilesModeActive: JuvenilesMode.isActive,
  initJuvenilesMode: () =>
    void import("./juveniles/JuvenilesProtector").then(({ guardJuveniles }) => guardJuveniles(), reportError),
  openHelpScreen: () => stack.push("/help", {}),
  openAboutScreen: () => stack.push("/about", {}),
  openIdAuth: () => stack.push("/idCard", {}),
});
