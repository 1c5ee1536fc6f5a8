import type { HttpBindings } from "@hono/node-server";
import { type Context, Hono } from "hono";
import { bodyLimit } from "hono/body-limit";
import { cors } from "hono/cors";
import { getPath } from "hono/utils/url";
import deployment from "../../wire/deployment.json";
import { afterCommit } from "../world/kept";
import { Refusal } from "../world/Refusal";
import { faulty } from "./faults";
import { SpecificFirst } from "./SpecificFirst";

/** Hosts whose paths are their own. */
export const ownHosts = ["pay", "log", "up", "pc", "game"];
const ownHost = new RegExp(`^(${ownHosts.join("|")})\\.`);

/**
 * Everything that answers over HTTP. `api.` and the page share one host, so their paths stand as they are;
 * those of other hosts begin with the host's label: `/log./qz`, `/pay./pay/create`.
 */
export const httpApp = new Hono({
  router: new SpecificFirst(),
  getPath(request) {
    const label = ownHost.exec(new URL(request.url).hostname)?.[0];
    return (label ? `/${label}` : "") + getPath(request);
  },
});

const isOwn = (origin: string) => {
  const host = URL.canParse(origin) ? new URL(origin).hostname : "";
  return host === "localhost" || deployment.ownDomains.some((domain) => host === domain || host.endsWith(`.${domain}`));
};

// without the exposed header a page from another host would never learn that its login ended
const shared = cors({ origin: (origin) => (isOwn(origin) ? origin : null), exposeHeaders: ["user-status"], maxAge: 7200 });
// files of the client are its own: varying by origin, they would be fetched again for the service worker
httpApp.use((c, next) => (/^\/(assets|pictures)\//.test(c.req.path) ? next() : shared(c, next)));
/** What is too large is no fault of ours: thrown, it would fill the log. */
const limitOf = (megabytes: number) =>
  bodyLimit({ maxSize: megabytes * 2 ** 20, onError: (c) => c.text("Payload Too Large", 413) });
const limits = { file: limitOf(64), recording: limitOf(4), receipts: limitOf(1), words: limitOf(1 / 4), crash: limitOf(1 / 16) };

/**
 * Files come to their own paths, in parts or alone. A form of words keeps everybody waiting while it is read; one has a recording
 * among them, some have all the receipts of a store.
 * What does not say how long it is lies here before anybody has asked who sends it.
 */
function kindOf({ req }: Context): keyof typeof limits {
  if (req.path.endsWith("/crash")) return "crash";
  if (req.header("transfer-encoding")) return "words";
  if (/^\/account\/cert\/?$/.test(req.path)) return "recording";
  if (/iap\/?$/i.test(req.path)) return "receipts";
  const isFile = req.path === "/im/media" || (/upload/i.test(req.path) && /^multipart/i.test(req.header("content-type") ?? ""));
  return isFile ? "file" : "words";
}
httpApp.use((c, next) => limits[kindOf(c)](c, next));
httpApp.use(faulty);

/**
 * The service's own web pages keep their origin in the app's frame. One that led it to a page of the app's host could reach all
 * that the app keeps, so only the app itself frames something there: what plays the phone's other apps.
 */
httpApp.use((c, next) => {
  const isApps = !ownHost.test(new URL(c.req.url).hostname);
  if (isApps && c.req.header("sec-fetch-site") !== "same-origin") c.header("x-frame-options", "DENY");
  return next();
});

// one that was refused before its answer began
httpApp.onError((error, c) => {
  if (error instanceof Refusal) return c.json({ success: false, msg: error.message });
  console.error(error);
  return c.text("Internal Server Error", 500);
});

httpApp.use(async (_, next) => {
  await next();
  await new Promise<void>(afterCommit);
});

export const isLoopbackAddress = (address: string) => /^(::ffff:)?127\.|^::1$/.test(address);

/** Where a question comes from: the one thing of it that its sender cannot make up. A web server before us on this machine says it. */
export function clientAddressOf(c: Context): string {
  const { incoming } = (c.env ?? {}) as Partial<HttpBindings>;
  const address = incoming?.socket.remoteAddress ?? "";
  return (isLoopbackAddress(address) && c.req.header("x-real-ip")) || address;
}

/** The address that was asked, without a path: `http://api.quorin.localhost:8080`. Where it is https, a web server before us speaks that. */
export function originOf(c: Context): string {
  const { protocol, host } = new URL(c.req.url);
  return `${deployment.userHttps ? "https:" : protocol}//${host}`;
}
