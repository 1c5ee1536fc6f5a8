import type { HttpBindings } from "@hono/node-server";
import { type Context, Hono } from "hono";
import { bodyLimit } from "hono/body-limit";
import { cors } from "hono/cors";
import { getPath } from "hono/utils/url";
import deployment from "../../wire/deployment.json";
import { afterCommit } from "../world/kept";
import { Refusal } from "../world/Refusal";
import { simulateFaults } from "./faults";
import { SpecificFirstRouter } from "./SpecificFirstRouter";

/** The labels of hosts that have paths of their own, such as `pay.`. */
export const ownHosts = ["pay", "log", "up", "pc", "game"];
const ownHost = new RegExp(`^(${ownHosts.join("|")})\\.`);

/**
 * The HTTP application. Paths of `api.` and of the app's page are used as they are, since these share a host. Paths of other
 * hosts begin with the host's label: `/log./qz`, `/pay./pay/create`.
 */
export const httpApp = new Hono({
  router: new SpecificFirstRouter(),
  getPath(request) {
    const label = ownHost.exec(new URL(request.url).hostname)?.[0];
    return (label ? `/${label}` : "") + getPath(request);
  },
});

const isOwn = (origin: string) => {
  const host = URL.canParse(origin) ? new URL(origin).hostname : "";
  return host === "localhost" || deployment.ownDomains.some((domain) => host === domain || host.endsWith(`.${domain}`));
};

// pages on other hosts need this header to learn that their login has ended
const shared = cors({ origin: (origin) => (isOwn(origin) ? origin : null), exposeHeaders: ["user-status"], maxAge: 7200 });
// no CORS for the client's own files: with `Vary: Origin` they would be fetched again for the service worker
httpApp.use((c, next) => (/^\/(assets|pictures)\//.test(c.req.path) ? next() : shared(c, next)));
/** Limits the size of a body. A larger one gets a response, because an error would fill the log. */
const limitOf = (megabytes: number) =>
  bodyLimit({ maxSize: megabytes * 2 ** 20, onError: (c) => c.text("Payload Too Large", 413) });
const limits = { file: limitOf(64), recording: limitOf(4), receipts: limitOf(1), words: limitOf(1 / 4), crash: limitOf(1 / 16) };

/**
 * Chooses the size limit for a request. It is low for forms without files, whose parsing blocks the service, and for bodies of
 * unknown length, which fill the memory before their sender is known.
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
httpApp.use(simulateFaults);

/**
 * Lets only the app itself show pages of its host in a frame. The service's web pages run in the app's frames: if one could
 * open such a page, it could read all that the app stores.
 */
httpApp.use((c, next) => {
  const isApps = !ownHost.test(new URL(c.req.url).hostname);
  if (isApps && c.req.header("sec-fetch-site") !== "same-origin") c.header("x-frame-options", "DENY");
  return next();
});

// also handles refusals by middleware, before any handler runs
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

/** The network address of the client, which it cannot fake. A reverse proxy on this machine passes it on. */
export function clientAddressOf(c: Context): string {
  const { incoming } = (c.env ?? {}) as Partial<HttpBindings>;
  const address = incoming?.socket.remoteAddress ?? "";
  return (isLoopbackAddress(address) && c.req.header("x-real-ip")) || address;
}

/** The origin to which the request was sent: `http://api.quorin.localhost:8080`. With https a reverse proxy receives it first. */
export function originOf(c: Context): string {
  const { protocol, host } = new URL(c.req.url);
  return `${deployment.userHttps ? "https:" : protocol}//${host}`;
}
