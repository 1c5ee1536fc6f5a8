import { version } from "../../../package.json";
import { deployment } from "../deployment";
import { platform } from "./platform";

/** The package and version of this build. */
export const ownPackage = {
  APPLICATION_ID: deployment.appIds.quorin[platform],
  /** A number that grows with each version, as phones require: 1.2.3 is 10203. */
  VERSION_CODE: version.split(".").reduce((code, part) => code * 100 + Number(part), 0),
  VERSION_NAME: version,
};
