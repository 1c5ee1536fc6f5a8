import { deployment } from "../../base/deployment";
import { storageUrl } from "../../base/media/imageUrl";
import { System } from "../../base/phone/System";
import { isOwnHost } from "../../base/requests/ownDomains";
import { mayCarryToken, sessionTokenFor } from "../../base/requests/token";
import { Xhr } from "../../base/requests/Xhr";
import { assertOnline } from "./assertOnline";
import { fetchPage } from "./fetchPage";
import type { PageSource } from "./IframePage";
import { openAppPage } from "./openWeb";
import { linkSchemes } from "./SchemeUrlHelper";

function headersFor(url: string): Record<string, string> {
  const agent = Xhr.getAgent("Agent");
  return {
    ...Xhr.globalHeaders,
    // pages expect the headers encoded, while the API takes the plain token
    "User-Token": encodeURIComponent(sessionTokenFor(url) ?? ""),
    "User-Agent": agent,
    "X-User-Agent": agent,
    "User-Channel": "appstore",
  };
}

/** Simplifies an address as its server may do: `//%73torage/` becomes `/storage/`. */
const plain = (url: string) => new URL(url).href.replace(/%[2-7][\da-f]/gi, decodeURIComponent).replace(/\/{2,}/g, "/");

/** Whether an address is an uploaded file. Such a file is no page of the service, whatever it contains. */
const isUpload = (url: string) =>
  [deployment.storageAddress, deployment.imageAddress].some((at) => plain(url).startsWith(plain(storageUrl("", at))));

/** Uses https for the service's pages if the app itself does, as browsers would block them otherwise. */
const secured = (url: string) => (System.userHttps && isOwnHost(url) ? url.replace(/^http:/, "https:") : url);

/**
 * Finds out how to open a page. Pages of the service at another host than `pc.` are fetched here, and then
 * opened at `pc.`, too. Undefined if the address has redirected to a page of the app, which is open then.
 */
export async function resolvePageSource(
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
  const { origin, hash } = new URL(url); // `fetch` drops the #fragment from the response's URL
  if (origin === new URL(System.webDomain).origin) return { url, headers, bridged, schemes };
  const { html, type, address, error } = await fetchPage(url, { headers, notWidthParams: true, signal });
  if (new URL(address).origin !== origin)
    return mayCarryToken(address) ? resolvePageSource(address + hash, bridged, signal, true) : { src: address };
  if (error) throw error;
  if (isUpload(address) || !/^text\/html\b/.test(type)) return { src: address };
  return { url: address + hash, html, bridged, schemes };
}
