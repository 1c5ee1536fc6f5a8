import { md5 } from "js-md5";
import { deployment } from "../../base/deployment";
import { getManager } from "../../base/managers";
import { toInt } from "../../base/read";

/** Opens the profile that a link of the app's own scheme names, if the service has signed it. Tells whether it did. */
export function openSignedLink(url: string): boolean {
  if (!deployment.linkSchemes.some((scheme) => url.startsWith(scheme)) || !URL.canParse(url)) return false;
  const { pathname, searchParams } = new URL(url);
  const { sign, ...params } = Object.fromEntries(searchParams);
  if (pathname !== "/image" || params.uid === undefined) return false;
  const names = Object.keys(params).sort();
  const signed = names.map((name) => `${name}=${params[name]}`).join("&");
  if (sign !== md5(deployment.linkSalt + signed).slice(0, 8)) return false;
  getManager("personaldata").openImageScreen(toInt(params.uid));
  return true;
}
