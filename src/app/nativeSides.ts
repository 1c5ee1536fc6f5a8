import { version } from "../../package.json";
import { deployment, withPort } from "../base/deployment";
import { DeviceInfo } from "../base/phone/DeviceInfo";
import { device, platform } from "../base/phone/platform";
import { System } from "../base/phone/System";
import { Util } from "../base/phone/Util";
import { Session } from "../base/session/Session";
import { registerAgora } from "../device/agora";
import { registerNative } from "../device/channel";
import { registerCrashReports } from "../device/crashReports";
import { registerHost } from "../device/host";
import { registerIm } from "../device/im/registerIm";
import { registerLocalAuth } from "../device/localAuth";
import { registerLocation } from "../device/location";
import { registerNotifications } from "../device/notifications";
import { registerOutsideApps } from "../device/outsideApps";
import { registerPayApps } from "../device/payApps";
import { registerPermissions } from "../device/permissions";
import { registerPhoneAuth } from "../device/phoneAuth";
import { registerPhoneStore } from "../device/phoneStore";
import { ownBuild } from "../toolkit/ownBuild";

/** Grows with each version, as phones want it: 1.2.3 is 10203. */
const versionCode = version.split(".").reduce((code, part) => code * 100 + Number(part), 0);

/** Too much for the small script that comes first. */
const requests = () => import("../base/requests/Xhr");

/** Puts this browser in the place of a phone's native side. */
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
  registerPermissions();
  registerNotifications();
  registerLocalAuth(device);
  registerLocation(withPort(deployment.mapAddress), deployment.mapKey);
  registerAgora(() => `${System.domain.replace(/^http/, "ws")}voice`);
  registerIm(() => ({ uid: Session.isLogined ? Session.uid : 0, address: System.domain }));
  registerNative("kugou", {
    methods: {
      get: async ({ url, headers }: { url: string; headers: Record<string, string> }) =>
        (await (await requests()).Xhr.get(url, { headers, notWidthParams: true, throwOnError: true })).value,
    },
  });
  const onAway = (away: boolean) => {
    if (away === Util.isAppActive) Util.appState = away ? "paused" : "resumed";
  };
  const player = (asked: URLSearchParams) =>
    `${System.domain}certifier?${new URLSearchParams({ key: asked.get("certify") ?? "" })}`;
  registerPayApps(deployment.local ? { player, onAway } : { onAway });
  if (!deployment.local) return;
  // only the local service plays the operator, the store and the outside apps; elsewhere the login leaves their entries out
  const phone = () => `device=${DeviceInfo.deviceId}`;
  registerPhoneAuth(() => `${System.domain}phoneauth?${phone()}`);
  registerPhoneStore({
    address: () => `${System.domain}store`,
    buyer: () => ({ device: DeviceInfo.deviceId, uid: `${Session.uid}` }),
  });
  registerOutsideApps({
    address: (app, state = "") => `${System.domain}outside/${app}?${phone()}&state=${state}`,
    sharing: (to, card) => `${System.domain}share/${to}?${new URLSearchParams(card)}`,
    onAway,
  });
}
