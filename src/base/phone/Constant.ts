import { deployment } from "../deployment";
import { MainChannel } from "./MainChannel";
import { ownPackage } from "./ownPackage";
import { platform } from "./platform";

/** The app's package and version, as the phone tells them. Read once at the start. */
export const Constant = {
  packageName: "",
  appVersion: "",
  versionName: "",
  versionCode: "",
  androidAppName: deployment.appName,
  isDevMode: false,

  async init() {
    const told = MainChannel.getBuildConfig();
    // an iPhone app may lack this method
    const { APPLICATION_ID, VERSION_CODE, VERSION_NAME } = await (platform === "ios" ? told.catch(() => ownPackage) : told);
    Constant.packageName = APPLICATION_ID;
    Constant.versionName = VERSION_NAME;
    Constant.versionCode = `${VERSION_CODE}`;
    Constant.appVersion = platform === "ios" ? `${VERSION_NAME}.${VERSION_CODE}` : VERSION_NAME;
  },
};
