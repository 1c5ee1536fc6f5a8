import { deployment } from "../deployment";
import { MainChannel } from "./MainChannel";
import { ownPackage } from "./ownPackage";
import { platform } from "./platform";

const factsOf = ({ APPLICATION_ID, VERSION_CODE, VERSION_NAME }: typeof ownPackage) => ({
  packageName: APPLICATION_ID,
  versionName: VERSION_NAME,
  versionCode: `${VERSION_CODE}`,
  appVersion: platform === "ios" ? `${VERSION_NAME}.${VERSION_CODE}` : VERSION_NAME,
});

/** The app's package and version. `init` replaces the build's own values by those of the phone app. */
export const Constant = {
  ...factsOf(ownPackage),
  androidAppName: deployment.appName,
  isDevMode: false,

  async init() {
    const told = MainChannel.getBuildConfig();
    // an iPhone app may lack `getBuildConfig`
    Object.assign(Constant, factsOf(await (platform === "ios" ? told.catch(() => ownPackage) : told)));
  },
};
