import type { BoxGrade } from "../../../wire/gifts";
import { registerManager } from "../../base/managers";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

/** The kind of the boxes to open, and the balance to buy keys with. */
export interface BoxArgs {
  /** The kind of a box, or of its key. */
  cid: number;
  grade: BoxGrade;
  /** In whole cents. */
  balance: number;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/vip": { args: { initialTab: number } };
    "/openBox": { args: BoxArgs };
  }
}

declare module "../../base/managers" {
  interface VipManager {
    /** The mall: the user's bag, things for sale, noble titles, his level. */
    show(options?: { initialTab?: number }): PageResult;
  }
}

registerScreen("/vip", () => import("./VipScreen"));
registerScreen("/openBox", () => import("./box/BoxPanel"), { kind: "sheet", needsPause: true });

registerManager("vip", { show: ({ initialTab = 0 } = {}) => stack.push("/vip", { initialTab }) });
