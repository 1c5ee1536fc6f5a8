import { mayCarryToken, tokenFor } from "../../base/requests/token";
import { Xhr } from "../../base/requests/Xhr";
import bridge from "./bridge.js?raw";
import { needLine } from "./needLine";
import parts from "./parts.js?raw";

/** A page of the service comes as text, since a frame cannot send headers; any other one only by its address. */
export type Page = { html: string; key: string } | { src: string };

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

/** A page as text for a frame: its own address stays the base of its links, and `script` runs before anything of it. */
export function framed(html: string, url: string, script = "") {
  const page = new DOMParser().parseFromString(html, "text/html");
  const base = page.createElement("base");
  base.href = url;
  if (!page.querySelector("base")) page.head.prepend(base);
  const first = page.createElement("script");
  first.textContent = script;
  if (script) page.head.prepend(first);
  return `<!doctype html>${page.documentElement.outerHTML}`;
}

export async function loadPage(url: string, bridged: boolean, signal: AbortSignal): Promise<Page> {
  if (!mayCarryToken(url)) {
    needLine();
    return { src: url };
  }
  const { value, response } = await Xhr.get(url, { headers: headersFor(url), notWidthParams: true, throwOnError: true, signal });
  const address = response?.url || url;
  const isPage = /^text\/html\b/.test(response?.headers.get("content-type") ?? "");
  // the service's own address has led to somebody else's, or to what somebody uploaded
  if (!mayCarryToken(address) || !isPage) return { src: address };
  const key = crypto.randomUUID();
  const script = bridged ? parts + bridge.replace('"KEY"', JSON.stringify(key)) : parts;
  return { html: framed(`${value}`, address + new URL(url).hash, script), key }; // an answer forgets which part was asked for
}
