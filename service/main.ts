import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { join } from "node:path";
import { parseArgs } from "node:util";
import { getRequestListener } from "@hono/node-server";
import { wake } from "./life/clock";
import { http } from "./server/http";
import { servePages } from "./server/pages";
import { acceptSockets } from "./server/sockets";
import { keepFiles } from "./world/files";
import { openWorld } from "./world/kept";

// each area brings its own answers, rules and people
import.meta.glob(["./api/**/*.ts", "./life/**/*.ts", "!**/*.test.ts"], { eager: true });

const { values: options } = parseArgs({
  options: {
    /** Free ports in place of the fixed ones: for copies side by side. */
    free: { type: "boolean", default: false },
    /** Only programs on this machine come in, unless another of its addresses is named. */
    host: { type: "string", default: "127.0.0.1" },
    /** Those of a copy that ended, as it printed them: its clients find this one. */
    ports: { type: "string", default: "{}" },
    /** The folder in which the world outlives the service. Copies side by side have none. */
    world: { type: "string" },
    /** Serves the client out of its source, with reload. */
    dev: { type: "boolean", default: false },
  },
});

const free = { api: 0, log: 0, room: 0, app: 0 };
const fixed = { api: 8080, log: 8081, room: 6545, app: 8545 };
const wanted = { ...(options.free ? free : fixed), ...JSON.parse(options.ports) };
type Port = keyof typeof fixed;

async function listen(name: Port): Promise<[Port, Server]> {
  const server = createServer();
  await new Promise<void>((done, fail) => {
    server.once("error", fail).listen(wanted[name], options.host, done);
  });
  return [name, server];
}

try {
  const servers = Object.fromEntries(await Promise.all((Object.keys(fixed) as Port[]).map(listen))) as Record<Port, Server>;
  const ports = Object.fromEntries(
    Object.entries(servers).map(([name, server]) => [name, (server.address() as AddressInfo).port]),
  ) as typeof fixed;
  const folder = options.world ?? (options.free ? undefined : ".quorin");
  if (folder) {
    await openWorld(folder);
    keepFiles(join(folder, "files"));
  }
  if (!options.free) wake();
  await servePages(http, servers.api, ports, options);
  // Vite answers by itself, which only a standard response can say
  const listener = getRequestListener(http.fetch, { overrideGlobalObjects: !options.dev });
  for (const name of ["api", "log"] as const) servers[name].on("request", listener);
  for (const name of ["api", "room", "app"] as const) acceptSockets(servers[name], name);
  if (options.free) console.log(JSON.stringify(ports));
  else console.log(`\n  Quorin is open: http://api.quorin.localhost:${ports.api}\n`);
} catch (error) {
  const { code, port } = error as { code?: string; port?: number };
  if (code !== "EADDRINUSE") throw error;
  console.error(`Port ${port} is taken. End the program that holds it, perhaps another Quorin, and start again.`);
  process.exit(1);
}
