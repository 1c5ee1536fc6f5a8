import { registerManager } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/vip": { args: { initialTab: number } };
    /** Opens boxes of the kind that this box or key belongs to. Gives true once something in the bag has changed. */
    "/openBox": { args: { cid: number }; gives: boolean };
  }
}

declare module "../../base/managers" {
  interface VipManager {
    /** The mall: the user's bag, things for sale, noble titles, his level. */
    show(options?: { initialTab?: number }): Opened;
  }
}

screen("/vip", () => import("./VipScreen"));
screen("/openBox", () => import("./box/BoxPanel"), { kind: "sheet" });

registerManager("vip", { show: ({ initialTab = 0 } = {}) => stack.push("/vip", { initialTab }) });
