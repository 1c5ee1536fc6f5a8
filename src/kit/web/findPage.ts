import { deployment } from "../../base/deployment";
import { storageUrl } from "../../base/media/imageUrl";
import { System } from "../../base/phone/System";
import { mayCarryToken, tokenFor } from "../../base/requests/token";
import { Xhr } from "../../base/requests/Xhr";
import { needLine } from "./needLine";
import type { Place } from "./Page";
import { linkSchemes } from "./SchemeUrlHelper";

function headersFor(url: string): Record<string, string> {
  const agent = Xhr.getAgent("Agent");
  return {
    ...Xhr.globalHeaders,
    "User-Token": encodeURIComponent(tokenFor(url) ?? ""), // as pages read all of these; the API takes it as it is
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

/** Pages that the service keeps elsewhere than at `pc.` are fetched here, and then open there as well. */
export async function findPage(url: string, bridged: boolean, signal: AbortSignal): Promise<Place> {
  needLine();
  if (!mayCarryToken(url) || isUpload(url)) return { src: url };
  const headers = headersFor(url);
  const schemes = ["http:", "https:", ...(bridged ? linkSchemes().map((scheme) => `${scheme}:`) : [])];
  if (new URL(url).origin === new URL(System.webDomain).origin) return { url, headers, bridged, schemes };
  const { value, response } = await Xhr.get(url, { headers, notWidthParams: true, throwOnError: true, signal });
  const address = response?.url || url;
  const isPage = /^text\/html\b/.test(response?.headers.get("content-type") ?? "");
  // the service's own address has led to somebody else's
  if (!mayCarryToken(address) || isUpload(address) || !isPage) return { src: address };
  return { url: address + new URL(url).hash, html: `${value}`, bridged, schemes }; // an answer forgets which part was asked for
}
