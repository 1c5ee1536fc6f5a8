import { deployment, withApiPort } from "../deployment";
import { isHostIn, isOwnHost } from "../requests/ownDomains";

/** The URL of a path in the service's object storage. The path cannot lead out of the storage. */
export function storageUrl(path: string, address = deployment.storageAddress) {
  const parts = path.split("/").filter((part) => part && !/^\.+$/.test(part));
  return `${withApiPort(address)}/${parts.map(encodeURIComponent).join("/")}`;
}

export type ImageStyle = "!head100" | "!head150" | "!head375" | "!cover375" | "!cover750" | "!skill750";

/** The URL of a picture, which is a path in the storage or a whole URL. `style`: the size, only for pictures in the storage. */
export function imageUrl(path: string, style?: ImageStyle): string {
  if (!path || /^https?:\/\//.test(path)) return path;
  return storageUrl(path, deployment.imageAddress) + (style ?? "");
}

/** Removes the scheme, as services have stored both http and https URLs. */
const withoutScheme = (url: string) => url.replace(/^https?:/, "");

const isStored = (url: string) =>
  [deployment.storageAddress, deployment.imageAddress].some((address) =>
    withoutScheme(url).startsWith(`${withoutScheme(withApiPort(address))}/`),
  );

/** The URL of a picture that another user chose. Empty on foreign hosts, which would learn who looks at it. */
export const trustedImageUrl = (path: string, style?: ImageStyle): string =>
  /^https?:/.test(path) && !isOwnHost(path) && !isHostIn(deployment.pictureHosts, path) && !isStored(path)
    ? ""
    : imageUrl(path, style);
