import { deployment } from "../deployment";
import { Constant } from "../phone/Constant";
import { DeviceInfo } from "../phone/DeviceInfo";
import { platform } from "../phone/platform";
import { Util } from "../phone/Util";
import { md5 } from "./md5";

let queryIndex = 0;

/** Adds signed parameters to a URL. The signature covers their raw, sorted values, not the URL's own query. */
// biome-ignore lint/plugin: the signature contains this phone's own time
export function signedUrl(url: string, now = Date.now()): string {
  const fields: [string, string][] = [
    ["package", Constant.packageName],
    ["_ipv", Util.isVerify ? "1" : "0"],
    ["_platform", platform],
    ["_index", `${++queryIndex}`],
    ["_model", DeviceInfo.model],
    ["_timestamp", `${Math.floor(now / 1000)}`],
  ];
  const sorted = fields.toSorted(([a], [b]) => (a < b ? -1 : 1)).map(([name, value]) => `${name}=${value}`);
  fields.push(["_sign", md5(sorted.join("&") + deployment.signSalt)]);
  const query = fields.map(([name, value]) => `${name}=${encodeURIComponent(value)}`).join("&");
  return `${url}${url.includes("?") ? "&" : "?"}${query}`;
}
