import { deployment } from "../../base/deployment";
import { getManager } from "../../base/managers";
import { toInt } from "../../base/read";
import { md5 } from "../../base/requests/md5";

/** Schemes of links into the app. The first one works in every deployment. */
export const linkSchemes = () => ["quorin", ...deployment.linkSchemes];

/** Links of the app's own scheme, which the service signs: `quorin://open/image?uid=7&sign=…` */
export const SchemeUrlHelper = {
  /** Opens the profile of a signed link, and returns its path. Returns "" for any other link. */
  checkSchemeUrlAndGo(url: string): string {
    if (!linkSchemes().some((scheme) => url.startsWith(scheme))) return "";
    // older browsers treat the host of an unknown scheme as a part of the path
    const [, path, query] = /^[^:/?#]+:(?:\/\/[^/?#]*)?([^?#]*)\?([^#]*)/.exec(url) ?? [];
    const { sign, ...fields } = Object.fromEntries(new URLSearchParams(query));
    if (path !== "/image" || fields.uid === undefined) return "";
    const names = Object.keys(fields).toSorted();
    const text = names.map((name) => `${name}=${fields[name]}`).join("&");
    if (md5(deployment.linkSalt + text).slice(0, 8) !== sign) return "";
    getManager("personaldata").openImageScreen(toInt(fields.uid));
    return `/image/${fields.uid}`;
  },
};
