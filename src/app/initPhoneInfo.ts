import { Constant } from "../base/phone/Constant";
import { DeviceInfo } from "../base/phone/DeviceInfo";
import { MainChannel } from "../base/phone/MainChannel";
import { platform } from "../base/phone/platform";
import { System } from "../base/phone/System";
import { isOwnDomain } from "../base/requests/ownDomains";
import type { MetadataKey } from "../device/Channels";
import { sleep } from "../toolkit/timers";

/** Waits for a phone app at most 3 seconds, or else one that never answers would stop the start. A browser always answers. */
const inTime = <Answer>(answer: Promise<Answer>) =>
  import.meta.env.IN_PHONE_APP ? Promise.race([answer, sleep(3000).then(() => undefined)]) : answer;

const metadata = (key: MetadataKey) => inTime(MainChannel.getMetadata(key).catch(() => ""));

/** Takes the service's domain from an Android app. Where the app names none, the build's domain stays. */
async function takeDomain() {
  if (platform !== "android") return;
  const [domain, customPort] = await Promise.all([metadata("MAIN_DOMAIN"), metadata("USE_CUSTOM_PORT")]);
  if (customPort) System.useCustomPort = customPort === "true";
  if (!domain) return;
  if (isOwnDomain(domain)) System.mainDomain = domain;
  else console.error(`MAIN_DOMAIN: ${domain} is not among the build's ownDomains, which alone get login tokens`);
}

/** Reads what the phone knows about itself and the service, before the first request. */
export const initPhoneInfo = () => Promise.all([takeDomain(), inTime(Promise.all([Constant.init(), DeviceInfo.init()]))]);
