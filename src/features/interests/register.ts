import { registerManager } from "../../base/managers";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

export interface ChosenInterests {
  cids: number[];
  /** A short name for all: that of the first interest, with "等" if there are more. */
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
    /** Returns at least one interest, and a short name for all. */
    openCategoryInterestScreen(): PageResult<ChosenInterests>;
  }
}

registerScreen("/categoryinterest", () => import("./CategoryInterestScreen"));

registerManager("certificate", { openCategoryInterestScreen: () => stack.push("/categoryinterest", {}) });
