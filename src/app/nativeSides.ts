import { deployment } from "../base/deployment";
import { ownPackage } from "../base/phone/ownPackage";
import { deviceSlot } from "../base/phone/platform";
import { System } from "../base/phone/System";
import { expectNativeSides, PlatformException, registerNative, replaceMethods } from "../device/channel";
import { registerCrashReports } from "../device/crashReports";
import { registerHost } from "../device/host";
import "../device/voice/player"; // the player must be loaded before the first tap, which unlocks audio
import { ownBuild } from "../toolkit/ownBuild";
import { beforeStart } from "./ownPhone";

/** Registers this browser as the phone's native side. `otherNativeSides.ts` adds what the first screen does without. */
export function registerNativeSides() {
  registerCrashReports(() => `${System.logDomain}crash`, { version: ownPackage.VERSION_NAME, build: ownBuild() });
  registerHost(deviceSlot, {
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
