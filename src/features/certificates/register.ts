/*
 * Makes the certificate pages known to the app: two screens for the page stack, and a manager
 * through which other features open the list. The module declarations add the matching types, so
 * paths and arguments are checked at compile time.
 */
import { registerManager } from "../../base/managers";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { SkillCategory } from "./certificateApi";

/** `verifyState` is -1 without an earlier application. `noCover`: the profile picture is the cover. */
export interface CertificateArgs {
  item: SkillCategory;
  verifyState: number;
  noCover: boolean;
}

/**
 * Paths here must match those given to `registerScreen` below.
 */
declare module "../../toolkit/PageStack" {
  interface Screens {
    "/category": { args: object };
    "/certificate": { args: CertificateArgs };
  }
}

declare module "../../base/managers" {
  interface CertificateManager {
    openCertificateVerifyScreen(): PageResult;
  }
}

// The dynamic import lets the bundler keep the screen's code apart from this module.
registerScreen("/category", () => import("./list/CategoryScreen"));
registerScreen("/certificate", () => import("./form/CertificateScreen"));

registerManager("certificate", { openCertificateVerifyScreen: () => stack.push("/category", {}) });
