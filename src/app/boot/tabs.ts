import { type Section, section } from "../../kit/page/Section";
import type { Entry } from "../../toolkit/PageStack";
import * as HomeScreen from "../home/HomeScreen";

declare module "../../kit/page/Section" {
  interface Places {
    /** The page with the tabs, and which one shows. */
    home: { readonly entry: Entry; readonly at: TabName };
    message: undefined;
    discovery: undefined;
    mine: undefined;
  }
}

/** In the order of the bar. */
export const tabNames = ["home", "message", "discovery", "mine"] as const;
export type TabName = (typeof tabNames)[number];
export type TabPage = Section<TabName>;

/** The first one comes with the app, each other one when it is first seen. */
section("home", async () => HomeScreen);
section("message", () => import("../message/MessageScreen"));
section("mine", () => import("../mine/MineScreen"));

export const needsLogin = (name: TabName) => name === "message" || name === "mine";
