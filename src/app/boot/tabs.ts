import { type LazySection, registerSection } from "../../kit/page/LazySection";
import type { Entry } from "../../toolkit/PageStack";
import * as HomeScreen from "../home/HomeScreen";

declare module "../../kit/page/LazySection" {
  interface SectionArgs {
    /** The page with the tabs, and which one shows. */
    home: { readonly entry: Entry; readonly at: MainTabName };
    message: undefined;
    discovery: undefined;
    mine: undefined;
  }
}

/** In the order of the bar. */
export const tabNames = ["home", "message", "discovery", "mine"] as const;
export type MainTabName = (typeof tabNames)[number];
export type TabPage = LazySection<MainTabName>;

/** The first one comes with the app, each other one when it is first seen. */
registerSection("home", async () => HomeScreen);
registerSection("message", () => import("../message/MessageScreen"));
registerSection("mine", () => import("../mine/MineScreen"));

export const needsLogin = (name: MainTabName) => name === "message" || name === "mine";
