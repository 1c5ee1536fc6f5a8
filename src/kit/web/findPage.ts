import { deployment } from "../../base/deployment";
import { storageUrl } from "../../base/media/imageUrl";
import { System } from "../../base/phone/System";
import { isOwnHost } from "../../base/requests/ownDomains";
import { mayCarryToken, sessionTokenFor } from "../../base/requests/token";
import { Xhr } from "../../base/requests/Xhr";
import { assertOnline } from "./assertOnline";
import type { PageSource } from "./FramedPage";
import { fetchPage } from "./fetchPage";
import { openAppPage } from "./openWeb";
import { linkSchemes } from "./SchemeUrlHelper";

function headersFor(url: string): Record<string, string> {
  const agent = Xhr.getAgent("Agent");
  return {
    ...Xhr.globalHeaders,
    "User-Token": encodeURIComponent(sessionTokenFor(url) ?? ""), // as pages read all of these; the API takes it as it is
    "User-Agent": agent,
    "X-User-Agent": agent,
    "User-Channel": "appstore",
  };
}

/** As its server may read it: `//%73torage/` is `/storage/`. */
const plain = (url: string) => new URL(url).href.replace(/%[2-7][\da-f]/gi, decodeURIComponent).replace(/\/{2,}/g, "/");

/** What somebody uploaded is no page of the service, whatever it says of itself. */
const isUpload = (url: string) =>
  [deployment.storageAddress, deployment.imageAddress].some((at) => plain(url).startsWith(plain(storageUrl("", at))));

/** Where the app is loaded over https, no browser loads a page without it, and the service has all of its own there. */
const secured = (url: string) => (System.userHttps && isOwnHost(url) ? url.replace(/^http:/, "https:") : url);

/**
 * Pages that the service keeps elsewhere than at `pc.` are fetched here, and then open there as well. Nothing is found where another
 * address has led into the app itself: that page is open now.
 */
export async function findPage(
  given: string,
  bridged: boolean,
  signal: AbortSignal,
  hasLed = false,
): Promise<PageSource | undefined> {
  if (hasLed && openAppPage(given)) return undefined;
  assertOnline();
  const url = secured(given);
  if (!mayCarryToken(url) || isUpload(url)) return { src: url };
  const headers = headersFor(url);
  const schemes = ["http:", "https:", ...(bridged ? linkSchemes().map((scheme) => `${scheme}:`) : [])];
  const { origin, hash } = new URL(url); // an answer forgets which part was asked for
  if (origin === new URL(System.webDomain).origin) return { url, headers, bridged, schemes };
  const { html, type, address, error } = await fetchPage(url, { headers, notWidthParams: true, signal });
  if (new URL(address).origin !== origin)
    return mayCarryToken(address) ? findPage(address + hash, bridged, signal, true) : { src: address };
  if (error) throw error;
  if (isUpload(address) || !/^text\/html\b/.test(type)) return { src: address };
  return { url: address + hash, html, bridged, schemes };
}
