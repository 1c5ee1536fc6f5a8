import { version } from "../../package.json";
import { deployment } from "../base/deployment";
import { device, platform } from "../base/phone/platform";
import { System } from "../base/phone/System";
import { awaitSides, PlatformException, registerNative, replaceMethods } from "../device/channel";
import { registerCrashReports } from "../device/crashReports";
import { registerHost } from "../device/host";
import "../device/voice/player"; // it wants the first tap
import { ownBuild } from "../toolkit/ownBuild";
import { beforeStart } from "./ownPhone";

/** Grows with each version, as phones want it: 1.2.3 is 10203. */
const versionCode = version.split(".").reduce((code, part) => code * 100 + Number(part), 0);

/** Puts this browser in the place of a phone's native side. What the first screen does without comes after it: `otherSides.ts`. */
export function registerNativeSides() {
  registerCrashReports(() => `${System.logDomain}crash`, { version, build: ownBuild() });
  registerHost(device, {
    metadata: {
      MAIN_DOMAIN: deployment.mainDomain,
      USE_CUSTOM_PORT: `${deployment.useCustomPort}`,
      WX_APPID: deployment.wechatAppId,
    },
    build: {
      DEBUG: import.meta.env.DEV,
      APPLICATION_ID: deployment.appIds.quorin[platform],
      BUILD_TYPE: import.meta.env.DEV ? "debug" : "release",
      FLAVOR: "quorin",
      VERSION_CODE: versionCode,
      VERSION_NAME: version,
    },
  });
  beforeStart({ registerNative, replaceMethods, PlatformException });
  awaitSides();
}
