/*
 * Collects facts about the device over native channels into one record of the module, which the
 * getters read. They are empty until `init` has filled them, and a failed call leaves its facts
 * empty instead of stopping the start. On iOS one answer and the deployment supply everything;
 * elsewhere three more calls to `MainChannel` follow.
 */
import { MethodChannel } from "../../device/channel";
import { deployment } from "../deployment";
import { toBool, toObject, toText } from "../read";
import { Constant } from "./Constant";
import { MainChannel } from "./MainChannel";
import { platform } from "./platform";

const facts = { model: "", systemVersion: "", idfa: "", channel: "", mac: "", deviceId: "", userAgent: "", isSimulator: false };

/** Information about the device, sent with each request. Empty if the device withholds it. */
export class DeviceInfo {
  static get model() {
    return facts.model;
  }
  static get systemVersion() {
    return facts.systemVersion;
  }
  static get idfa() {
    return facts.idfa;
  }
  static get channel() {
    const suffixes: Record<string, string> = deployment.channelSuffixes;
    // An empty channel gets no suffix. The package name is looked up at each read, so a change by
    // `Constant.init` takes effect.
    return facts.channel && facts.channel + (suffixes[Constant.packageName] ?? "");
  }
  static get mac() {
    return facts.mac;
  }
  static get deviceId() {
    return facts.deviceId;
  }
  static get userAgent() {
    return facts.userAgent;
  }
  static get isSimulator() {
    return facts.isSimulator;
  }

  static async init() {
    // Without this, one rejected call would make `Promise.all` lose the other two answers.
    const ask = (answer: Promise<string>) => answer.catch(() => "");
    const device = toObject(await new MethodChannel("device_info").invokeMethod("getDeviceInfo").catch(() => undefined));
    facts.model = toText(device.model);
    facts.systemVersion = toText(device.systemVersion);
    // If the answer lacks the field, the device counts as a real one.
    facts.isSimulator = "isPhysicalDevice" in device && !toBool(device.isPhysicalDevice);
    if (platform === "ios") {
      facts.idfa = toText(device.idfa);
      facts.channel = deployment.iosChannel;
      // On iOS `mac` carries the vendor identifier, and `deviceId` stays empty.
      facts.mac = toText(device.identifierForVendor);
      facts.userAgent = toText(device.userAgent);
      return;
    }
    const [channel, mac, deviceId] = await Promise.all(
      [MainChannel.getWalleChannel(), MainChannel.getMacAddress(), MainChannel.getDeviceId()].map(ask),
    );
    facts.channel = channel ?? "";
    facts.mac = mac ?? "";
    facts.deviceId = deviceId ?? "";
  }
}
