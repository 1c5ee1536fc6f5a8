import { deployment } from "../../base/deployment";
import { getManager } from "../../base/managers";
import { toInt } from "../../base/read";
import { md5 } from "../../base/requests/md5";

/** The first one is known whatever a deployment calls its own. */
export const linkSchemes = () => ["quorin", ...deployment.linkSchemes];

/** Links of the app's own scheme, which the service signs: `quorin://open/image?uid=7&sign=…` */
export const SchemeUrlHelper = {
  /** Opens the profile that a signed link names, and gives its path. Gives an empty text for everything else. */
  checkSchemeUrlAndGo(url: string): string {
    if (!linkSchemes().some((scheme) => url.startsWith(scheme))) return "";
    // older browsers take the host of a scheme that they do not know for a part of its path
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
