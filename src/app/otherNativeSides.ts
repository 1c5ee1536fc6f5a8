/*
 * Connects the native channels to their browser implementations and tells these where the service
 * is and who the user is. Most of those values are passed as functions, so that a later login or
 * change of domain counts from the next call on. A local deployment also gets simulated outside
 * services, which live under this page's own origin. The phone app's hook runs at the end.
 */
import { deployment, withApiPort } from "../base/deployment";
import { DeviceInfo } from "../base/phone/DeviceInfo";
import { deviceSlot, slotSuffix } from "../base/phone/platform";
import { System } from "../base/phone/System";
import { Util } from "../base/phone/Util";
import { toText } from "../base/read";
import { Xhr } from "../base/requests/Xhr";
import { Session } from "../base/session/Session";
import { registerAgora } from "../device/agora";
import { PlatformException, registerNative, replaceMethods } from "../device/channel";
import { registerIm } from "../device/im/registerIm";
import { registerLocalAuth } from "../device/localAuth";
import { registerLocation } from "../device/location";
import { registerNotifications } from "../device/notifications";
import { registerOutsideApps } from "../device/outsideApps";
import { registerPayApps } from "../device/payApps";
import { registerPermissions } from "../device/permissions";
import { registerPhoneAuth } from "../device/phoneAuth";
import { registerPhoneStore } from "../device/phoneStore";
import { registerPhotos } from "../device/registerPhotos";
import { registerSongServer } from "../device/songServer";
import { afterBrowser } from "./ownPhone";

/** Registers the native channels that the first screen does not need. */
export function registerOtherNativeSides() {
  registerBrowser();
  if (deployment.local) registerPlayed();
  // Has to stay last: a phone app replaces channels here, and a later registration would put the
  // browser's version back.
  afterBrowser({ registerNative, replaceMethods, PlatformException });
}

/** Marks the app as paused while another app has the screen, and as resumed after it. */
const onAway = (away: boolean) => {
  // Changes the state only if it does not fit yet. Away while "resumed" gives "paused", and back
  // while not "resumed" gives "resumed". Away while already "paused" changes nothing.
  if (away === (Util.appState === "resumed")) Util.appState = away ? "paused" : "resumed";
};

function registerBrowser() {
  registerPermissions();
  registerNotifications(slotSuffix);
  registerPhotos();
  registerLocalAuth(deviceSlot, deployment.appName);
  registerLocation(withApiPort(deployment.mapAddress), deployment.mapKey);
  // Turns "http" into "ws" and thereby "https" into "wss". The name is appended as it is, so the
  // domain has to end with a slash.
  const lineTo = (name: string) => `${System.domain.replace(/^http/, "ws")}${name}`;
  registerAgora(async (appId) => {
    // Both engines are imported on demand, so that only the one in use is loaded. Each branch
    // returns a function that makes a connection for its owner.
    if (import.meta.env.VOICE_ENGINE === "agora") {
      const { AgoraTransport } = await import("../device/voice/AgoraTransport");
      return (owner) => new AgoraTransport(appId, owner);
    }
    const { VoiceConnection } = await import("../device/voice/VoiceConnection");
    return (owner) => new VoiceConnection(lineTo("voice"), owner);
  });
  registerSongServer(() => ({ address: lineTo("songs"), token: Session.token }));
  // A uid of 0 stands for a user who is not logged in.
  registerIm(() => ({ uid: Session.isLogined ? Session.uid : 0, address: System.domain }));
  registerNative("kugou", {
    methods: {
      get: async ({ url, headers }: { url: string; headers: Record<string, string> }) =>
        toText((await Xhr.get(url, { headers, notWidthParams: true, throwOnError: true })).value),
    },
  });
  // Builds the address of the local page that plays the identity check. It takes over only the
  // `certify` value of the request, under the name `key`.
  const player = (asked: URLSearchParams) =>
    `${location.origin}/certifier?${new URLSearchParams({ key: asked.get("certify") ?? "" })}`;
  registerPayApps(deployment.local ? { player, onAway } : { onAway });
}

/**
 * Registers the simulated operator, store and outside apps of the local service. Their addresses keep this page's origin
 * when the service's domain changes, because no other page may frame them.
 */
function registerPlayed() {
  // A function, so that the device id is read when an address is needed and not at registration.
  const phone = () => `device=${DeviceInfo.deviceId}`;
  registerPhoneAuth(() => `${location.origin}/phoneauth?${phone()}`);
  registerPhoneStore({
    address: () => `${location.origin}/store`,
    buyer: () => ({ device: DeviceInfo.mac, uid: `${Session.uid}` }),
  });
  registerOutsideApps({
    address: (app, state = "") => `${location.origin}/outside/${app}?${phone()}&state=${state}`,
    sharing: (to, card) => `${location.origin}/share/${to}?${new URLSearchParams(card)}`,
    onAway,
  });
}
