import { deployment } from "../base/deployment";
import { ownPackage } from "../base/phone/ownPackage";
import { deviceSlot } from "../base/phone/platform";
import { System } from "../base/phone/System";
import { registerAppShell } from "../device/appShell";
import { expectNativeSides, PlatformException, registerNative, replaceMethods } from "../device/channel";
import { registerCrashReports } from "../device/crashReports";
import "../device/voice/player"; // loaded at the start, because browsers unlock audio with the first tap
import { ownBuild } from "../toolkit/ownBuild";
import { beforeStart } from "./ownPhone";

/**
 * Registers the browser's implementations of native channels. `otherNativeSides.ts` adds those that the first screen does not
 * need.
 */
export function registerNativeSides() {
  registerCrashReports(() => `${System.logDomain}crash`, { version: ownPackage.VERSION_NAME, build: ownBuild() });
  registerAppShell(deviceSlot, {
    metadata: {
      MAIN_DOMAIN: deployment.mainDomain,
      USE_CUSTOM_PORT: `${deployment.useCustomPort}`,
      WX_APPID: deployment.wechatAppId,
    },
    build: {
      DEBUG: import.meta.env.DEV,
      BUILD_TYPE: import.meta.env.DEV ? "debug" : "release",
      FLAVOR: "quorin",
      ...ownPackage,
    },
  });
  beforeStart({ registerNative, replaceMethods, PlatformException });
  expectNativeSides();
}
