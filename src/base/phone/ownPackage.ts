import { version } from "../../../package.json";
import { deployment } from "../deployment";
import { platform } from "./platform";

/** What this build knows of itself. */
export const ownPackage = {
  APPLICATION_ID: deployment.appIds.quorin[platform],
  /** Grows with each version, as phones want it: 1.2.3 is 10203. */
  VERSION_CODE: version.split(".").reduce((code, part) => code * 100 + Number(part), 0),
  VERSION_NAME: version,
};
