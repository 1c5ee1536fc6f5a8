import { readFileSync } from "node:fs";
import type { Server } from "node:http";
import { join } from "node:path";
import type { HttpBindings } from "@hono/node-server";
import { serveStatic } from "@hono/node-server/serve-static";
import { RESPONSE_ALREADY_SENT } from "@hono/node-server/utils/response";
import type { Context, Hono } from "hono";
import deployment from "../../wire/deployment.json";
import { accounts, logIn } from "../world/accounts";
import { setWorldTimeout } from "../world/clock";
import { recordDeviceLogin } from "../world/devices";
import { registerCommand } from "./control";
import type { Ports } from "./listen";

declare module "./control" {
  interface Commands {
    /** Sets the settings that each page finds when it opens, as if its user had been there before. */
    preset(settings: Record<string, string>): void;
  }
}

/** The client's build, beside that of the service. */
export const clientFolder = join(import.meta.dirname, "../client");

let settings = {};
registerCommand("preset", (given) => void (settings = given));

interface Options {
  client?: string | undefined;
  dev: boolean;
  plain: boolean;
}

/** The app's own URL, if the request names a numeric address, where web pages and small games fail. */
function ownUrlOf({ req }: Context): string | undefined {
  const { hostname, port, pathname, search } = new URL(req.url);
  if (!deployment.local || !/^(127\.0\.0\.1|0\.0\.0\.0|\[::1\])$/.test(hostname)) return;
  return `http://api.${deployment.mainDomain}:${port}${pathname}${search}`;
}

/** Serves the client's page for every path without a handler. The client reads the path to restore its page stack. */
export async function servePages(http: Hono, server: Server, ports: Ports, options: Options) {
  const page = options.dev ? await serveSource(http, server) : serveBuild(http, options.client ?? clientFolder);
  http.get("*", async (c) => {
    const { pathname, search, searchParams } = new URL(c.req.url);
    if (/^\/\w+\./.test(c.req.path) || /\.\w+$/.test(pathname)) return c.notFound(); // a path of another host, or a missing file
    const own = ownUrlOf(c);
    if (own && c.req.header("accept")?.includes("text/html")) return c.redirect(own); // tools may be unable to resolve that host
    const account = tickets.get(searchParams.get("as") ?? "")?.();
    const start = { ports, settings, account, ...(options.plain && { once: false }) };
    const json = JSON.stringify(start).replaceAll("<", "\\u003c");
    const html = (await page(pathname + search)).replace(
      "<!--start-->",
      `<script type="application/json" id="start">${json}</script>`,
    );
    return c.html(html, 200, { "cache-control": "no-store" });
  });
}

/** One-time tickets that open the app as a certain user, on his device: `?as=TICKET`. */
const tickets = new Map<string, () => Record<string, unknown>>();

export function loginTicketFor(uid: number, device?: string): string {
  const ticket = crypto.randomUUID();
  const forget = setWorldTimeout(600_000, () => tickets.delete(ticket));
  tickets.set(ticket, () => {
    forget();
    tickets.delete(ticket);
    const account = accounts.get(uid);
    return account ? { ...logIn(account, device ?? ticket), dtoken: recordDeviceLogin(account) } : {};
  });
  return ticket;
}

/**
 * Removes a worker that was installed at a numeric address, as its stored page would never redirect. The activation must not
 * wait for the open pages, whose requests wait for the activation.
 */
const workerRemoval = `
addEventListener("install", () => skipWaiting());
addEventListener("message", () => skipWaiting()); // again, since Chromium may forget the first call while the older worker is busy
addEventListener("activate", async () => {
  await registration.unregister();
  for (const page of await clients.matchAll()) page.navigate(page.url);
});`;

function serveBuild(http: Hono, root: string) {
  // browsers may cache these files forever, because a changed file gets a new name
  const forever = serveStatic({
    root,
    precompressed: true,
    onFound: (_, c) => void c.header("cache-control", "public, max-age=31536000, immutable"),
  });
  http.use("/assets/*", forever);
  http.use("/pictures/*", forever);
  const icons = serveStatic({
    root,
    precompressed: true,
    onFound: (path, c) => void (path.includes("sw.js") || c.header("cache-control", "public, max-age=86400")),
  });
  http.get("/sw.js", (c, next) => (ownUrlOf(c) ? c.body(workerRemoval, 200, { "content-type": "text/javascript" }) : next()));
  http.get("/:file{.+\\.\\w+}", icons);
  return () => readFileSync(`${root}/index.html`, "utf8");
}

async function serveSource(http: Hono, server: Server) {
  const { createServer } = await import("vite");
  const vite = await createServer({ server: { middlewareMode: true, ws: { server } } });
  http.get("/:source{.+}", async (c, next) => {
    const { incoming, outgoing } = c.env as HttpBindings;
    const { pathname } = new URL(c.req.url);
    if (!/^\/(@|src\/|wire\/|node_modules\/)|\.\w+$/.test(pathname)) return next();
    await new Promise<void>((done) => {
      outgoing.once("close", done);
      vite.middlewares(incoming, outgoing, done);
    });
    return outgoing.headersSent ? RESPONSE_ALREADY_SENT : next();
  });
  return async (url: string) => vite.transformIndexHtml(url, readFileSync("index.html", "utf8"));
}
