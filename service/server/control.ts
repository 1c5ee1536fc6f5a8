import type { Context, MiddlewareHandler } from "hono";
import { clientAddressOf, httpApp, isLoopbackAddress } from "./httpApp";

type Command = (args: never) => unknown;

/** What tests and the control page may do to this world, typed once for both. */
// biome-ignore lint/suspicious/noEmptyInterface: each area adds its commands
export interface Commands {}

const commands = new Map<string, Command>();

/** Declare it beside the call: `interface Commands { person(args: Facts): Person }`. */
export function registerCommand<Name extends keyof Commands>(name: Name, run: Commands[Name]) {
  if (commands.has(name)) throw new Error(`Two commands are called ${name}`);
  commands.set(name, run as Command);
}

const isOurs = (host: string) => /^(127\.0\.0\.1|\[::1\]|([\w-]+\.)*localhost)(:\d+)?$/.test(host);

/** Whether this very machine asks, and none of the foreign pages that its browser shows. */
export function isFromThisMachine(c: Context): boolean {
  const host = c.req.header("host") ?? "";
  const origin = c.req.header("origin");
  const from = c.req.header("sec-fetch-site") ?? "none"; // a link or a redirect of another page brings no origin
  const isOwn = (!origin || origin === `http://${host}`) && /^(none|same-origin)$/.test(from);
  return isLoopbackAddress(clientAddressOf(c)) && isOurs(host) && isOwn;
}

/** Also for what plays other apps of a phone: they know their user by the name that the phone gives itself. */
export const requireThisMachine: MiddlewareHandler = async (c, next) =>
  isFromThisMachine(c) ? next() : c.text("Only on this machine", 403);

httpApp.use("/control", requireThisMachine);
httpApp.use("/control/*", requireThisMachine);

httpApp.post("/control/:command", async (c) => {
  const run = commands.get(c.req.param("command"));
  return run ? c.json({ gives: await run((await c.req.json()) as never) }) : c.text("No such command", 404);
});
