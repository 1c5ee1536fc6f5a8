import { deployment } from "../deployment";
import { MainChannel } from "./MainChannel";
import { ownPackage } from "./ownPackage";
import { platform } from "./platform";

/** What the host says of its package. Read once at start-up. */
export const Constant = {
  packageName: "",
  appVersion: "",
  versionName: "",
  versionCode: "",
  androidAppName: deployment.appName,
  isDevMode: false,

  async init() {
    const told = MainChannel.getBuildConfig();
    // an iPhone's app need not know this method
    const { APPLICATION_ID, VERSION_CODE, VERSION_NAME } = await (platform === "ios" ? told.catch(() => ownPackage) : told);
    Constant.packageName = APPLICATION_ID;
    Constant.versionName = VERSION_NAME;
    Constant.versionCode = `${VERSION_CODE}`;
    Constant.appVersion = platform === "ios" ? `${VERSION_NAME}.${VERSION_CODE}` : VERSION_NAME;
  },
};
