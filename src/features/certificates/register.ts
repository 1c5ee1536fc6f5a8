import { registerManager } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { Category } from "./certificateApi";

/** `verifyState`: how an earlier application stands; -1 without one. `noCover`: the applicant's face serves as the cover. */
export interface Wanted {
  item: Category;
  verifyState: number;
  noCover: boolean;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/category": { args: object };
    "/certificate": { args: Wanted };
  }
}

declare module "../../base/managers" {
  interface CertificateManager {
    openCertificateVerifyScreen(): Opened;
  }
}

screen("/category", () => import("./list/CategoryScreen"));
screen("/certificate", () => import("./form/CertificateScreen"));

registerManager("certificate", { openCertificateVerifyScreen: () => stack.push("/category", {}) });
