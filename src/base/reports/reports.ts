import type { SafePromise } from "../../toolkit/SafePromise";
import { clock } from "../clock";
import { Config, setting } from "../phone/Config";
import { Constant } from "../phone/Constant";
import { DeviceInfo } from "../phone/DeviceInfo";
import { platform } from "../phone/platform";
import { RootChecker } from "../phone/RootChecker";
import { System } from "../phone/System";
import { toText } from "../read";
import { ask } from "../requests/ask";
import { md5 } from "../requests/md5";
import { Xhr } from "../requests/Xhr";
import { Session } from "../session/Session";

const session = setting("boot.sid", { of: "phone", secret: false });
const sessionLine = setting("boot.son", { of: "phone", secret: false });
const steps = setting("statistics.init", { of: "phone", secret: false });
const reported = (fact: string) => setting(`report.user.${fact}`, { of: "phone", secret: false });

const jsVersion = "2.0.0.0";
const real = (number: number) => (Number.isInteger(number) ? `${number}.0` : `${number}`);

const getMt = () => (platform === "ios" ? `${DeviceInfo.model}_${DeviceInfo.deviceId}` : DeviceInfo.model);

/** Writes an entry into the service's log about what the user saw or did. Callers need not wait for it. */
export function reportEvent(tp: string, extra?: Record<string, string | number | null>): SafePromise<boolean>;
export async function reportEvent(tp: string, extra: Record<string, string | number | null> = {}) {
  const ct = clock.unix;
  const sid = Config.get(session) ?? md5(`${ct}555_${DeviceInfo.mac}`);
  const son = Config.get(session) ? Config.getInt(sessionLine, 1) + 1 : 1;
  Config.set(session, sid);
  Config.set(sessionLine, `${son}`);
  const fields = {
    ct,
    sid,
    son,
    mt: getMt(),
    sys: platform,
    syv: DeviceInfo.systemVersion,
    mac: DeviceInfo.mac,
    ch: DeviceInfo.channel,
    ver: Constant.appVersion,
    jv: jsVersion,
    uid: Session.uid,
    tm: 0,
    tp,
    net: "",
    idfa: DeviceInfo.idfa,
    pname: Constant.packageName,
    prdtype: "qz",
    ...extra,
  };
  const { error } = await Xhr.get(`${System.logDomain}qz?${queryOf(fields)}&`, { notWidthParams: true, keepalive: true });
  return !error;
}

export const queryOf = (fields: Record<string, string | number | null>) =>
  Object.entries(fields)
    .map(([name, value]) => `${name}=${encodeURIComponent(`${value}`)}`)
    .join("&");

const installation = () => ({
  version: Constant.appVersion,
  jversion: jsVersion,
  platform,
  channel: DeviceInfo.channel,
  mac: DeviceInfo.mac,
  idfa: DeviceInfo.idfa,
  mt: getMt(),
  syv: DeviceInfo.systemVersion,
  imei: platform === "ios" ? "" : DeviceInfo.deviceId,
  pname: Constant.packageName,
});

/** Reports the first steps after an installation, until the service has counted it. */
export function reportStatistics(action: string): SafePromise<boolean>;
export async function reportStatistics(action: string) {
  if (Config.getInt(steps, -1) >= 2) return true;
  try {
    const data = await ask("cloud/statistics", { form: { ...installation(), action } });
    if (toText(data) === "1") await Config.set(steps, "2");
    return true;
  } catch {
    return false;
  }
}

/** The facts that make a new version report necessary when they change: version, device, user and day. */
function lastingFacts() {
  const { version: v, jversion: jv, platform: p, channel: c, mac: m, imei: i } = installation();
  return { v, jv, p, c, m, u: `${Session.uid}_${new Date(clock.now).setHours(0, 0, 0, 0) / 1000}`, i };
}

export function reportVersion(): SafePromise<boolean>;
export async function reportVersion() {
  const facts = Object.entries(lastingFacts());
  if (facts.every(([name, value]) => Config.get(reported(name)) === value)) return true;
  const rooted = await RootChecker.isDeviceRooted.catch(() => false);
  const query = {
    ...installation(),
    simulator: DeviceInfo.isSimulator,
    size: `${real(screen.width * devicePixelRatio)}*${real(screen.height * devicePixelRatio)}`,
    pr: real(devicePixelRatio),
    root: rooted === true,
  };
  try {
    await ask("cloud/uversion", { query });
    await Promise.all(facts.map(([name, value]) => Config.set(reported(name), value)));
    return true;
  } catch {
    return false;
  }
}
