import { registerManager } from "../../base/managers";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

export interface ChosenInterests {
  cids: number[];
  /** Of the first one, with "等" for more. */
  name: string;
  allChoosed: boolean;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/categoryinterest": { args: object; gives: ChosenInterests };
  }
}

declare module "../../base/managers" {
  interface CertificateManager {
    /** Gives at least one of the kinds, and their name in short. */
    openCategoryInterestScreen(): Opened<ChosenInterests>;
  }
}

registerScreen("/categoryinterest", () => import("./CategoryInterestScreen"));

registerManager("certificate", { openCategoryInterestScreen: () => stack.push("/categoryinterest", {}) });
