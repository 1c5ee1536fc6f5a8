import { deployment, withPort } from "../deployment";
import { isHostIn, isOwnHost } from "../requests/ownDomains";

/** The address of a path in the service's object storage. Who sends the path cannot leave the storage with it. */
export function storageUrl(path: string, address = deployment.storageAddress) {
  const parts = path.split("/").filter((part) => part && !/^\.+$/.test(part));
  return `${withPort(address)}/${parts.map(encodeURIComponent).join("/")}`;
}

export type ImageStyle = "!head100" | "!head150" | "!head375" | "!cover375" | "!cover750" | "!skill750";

/** Pictures come as a path in the storage, which makes each in the size that a style names, or as a whole web address. */
export function imageUrl(path: string, style?: ImageStyle): string {
  if (!path || /^https?:\/\//.test(path)) return path;
  return storageUrl(path, deployment.imageAddress) + (style ?? "");
}

/** Services have stored addresses of both kinds. */
const withoutScheme = (url: string) => url.replace(/^https?:/, "");

const isStored = (url: string) =>
  [deployment.storageAddress, deployment.imageAddress].some((address) =>
    withoutScheme(url).startsWith(`${withoutScheme(withPort(address))}/`),
  );

/** A picture that somebody chose for himself. One that lies anywhere would tell its owner who looks at it. */
export const trustedImageUrl = (path: string, style?: ImageStyle): string =>
  /^https?:/.test(path) && !isOwnHost(path) && !isHostIn(deployment.pictureHosts, path) && !isStored(path)
    ? ""
    : imageUrl(path, style);
