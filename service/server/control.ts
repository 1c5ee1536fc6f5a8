import type { Context, MiddlewareHandler } from "hono";
import { transaction } from "../world/kept";
import { clientAddressOf, httpApp, isLoopbackAddress } from "./httpApp";

type Command = (args: never) => unknown;

/** The commands with which tests and the control page change the world. */
// biome-ignore lint/suspicious/noEmptyInterface: each area adds its commands
export interface Commands {}

const commands = new Map<string, Command>();

/** Registers a command. Declare its type beside the call: `interface Commands { person(args: Facts): Person }`. */
export function registerCommand<Name extends keyof Commands>(name: Name, run: Commands[Name]) {
  if (commands.has(name)) throw new Error(`Two commands are called ${name}`);
  commands.set(name, run as Command);
}

const isOurs = (host: string) => /^(127\.0\.0\.1|\[::1\]|([\w-]+\.)*localhost)(:\d+)?$/.test(host);

/** Whether the request comes from this machine, and not from a foreign page in its browser. */
export function isFromThisMachine(c: Context): boolean {
  const host = c.req.header("host") ?? "";
  const origin = c.req.header("origin");
  const from = c.req.header("sec-fetch-site") ?? "none"; // links and redirects from other pages send no `origin`
  const isOwn = (!origin || origin === `http://${host}`) && /^(none|same-origin)$/.test(from);
  return isLoopbackAddress(clientAddressOf(c)) && isOurs(host) && isOwn;
}

/**
 * Refuses requests from other machines. Also used by the pages that simulate a phone's other apps, since they trust the device
 * id.
 */
export const requireThisMachine: MiddlewareHandler = async (c, next) =>
  isFromThisMachine(c) ? next() : c.text("Only on this machine", 403);

httpApp.use("/control", requireThisMachine);
httpApp.use("/control/*", requireThisMachine);

httpApp.post("/control/:command", async (c) => {
  const run = commands.get(c.req.param("command"));
  if (!run) return c.text("No such command", 404);
  const args = (await c.req.json()) as never;
  return c.json({ gives: await transaction(() => run(args)) });
});
