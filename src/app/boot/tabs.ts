import { type LazySection, registerSection } from "../../kit/page/LazySection";
import type { Entry } from "../../toolkit/PageStack";
import * as HomeScreen from "../home/HomeScreen";

declare module "../../kit/page/LazySection" {
  interface SectionArgs {
    /** The entry of the page with the tabs, and the tab that shows. */
    home: { readonly entry: Entry; readonly at: MainTabName };
    message: undefined;
    discovery: undefined;
    mine: undefined;
  }
}

/** In the order of the tab bar. */
export const tabNames = ["home", "message", "discovery", "mine"] as const;
export type MainTabName = (typeof tabNames)[number];
export type TabPage = LazySection<MainTabName>;

/** The home tab is part of the app's script. Each other tab is loaded when it is first opened. */
registerSection("home", async () => HomeScreen);
registerSection("message", () => import("../message/MessageScreen"));
registerSection("mine", () => import("../mine/MineScreen"));

export const needsLogin = (name: MainTabName) => name === "message" || name === "mine";
