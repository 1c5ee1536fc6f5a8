import { join } from "node:path";
import { parseArgs } from "node:util";
import { getRequestListener } from "@hono/node-server";
import { httpApp } from "./server/httpApp";
import { listen, listenOnFreePorts, startAnswering } from "./server/listen";
import { servePages } from "./server/pages";
import { answerByContract, keepToContract } from "./server/plain";
import { acceptSockets } from "./server/sockets";
import { startupMessage } from "./server/startupMessage";
import { startBotSchedule } from "./world/botSchedule";
import { setFileFolder } from "./world/files";
import { closeWorld, openWorld } from "./world/kept";
import { claimFolder } from "./world/kept/claimFolder";

// each area registers its own requests, rules and simulated people
import.meta.glob(["./areas/**/*.ts", "!**/*.test.ts"], { eager: true });

const { values: options } = parseArgs({
  options: {
    /** For tests: any free ports, inactive simulated people, and a world that is only in memory. */
    free: { type: "boolean", default: false },
    /** The address to listen on. By default only programs on this machine can connect. */
    host: { type: "string", default: "127.0.0.1" },
    /** The ports of an earlier run, in the JSON that it printed, so that its clients find this run. */
    ports: { type: "string" },
    /** The folder in which the world is stored. */
    world: { type: "string" },
    /** The folder of another build of the client than the one beside this program. */
    client: { type: "string" },
    /** Serves the client from its source, with live reload. */
    dev: { type: "boolean", default: false },
    /** Behaves like a service that offers nothing beyond the contract. */
    plain: { type: "boolean", default: false },
  },
});

const worlds = ".quorin";
const named = { api: 0, log: 0, room: 0, app: 0, ...JSON.parse(options.ports ?? "{}") };

try {
  const [servers, ports, missed] = await (options.free || options.ports
    ? listen(named, options.host)
    : listenOnFreePorts(worlds, options.host));
  process.send?.(ports); // the parent process may restart this one on the same ports
  const folder = options.world ?? (options.free ? undefined : join(worlds, `${ports.api}`));
  if (folder) {
    if (!(await claimFolder(folder))) {
      console.error(`Another Quorin uses the world in ${folder}. End it, or name another folder with --world.`);
      process.exit(1);
    }
    await openWorld(folder);
    process.once("exit", closeWorld);
    for (const signal of ["SIGINT", "SIGTERM"]) process.once(signal, () => process.exit());
    setFileFolder(join(folder, "files"));
  }
  if (options.plain) keepToContract();
  if (!options.free) startBotSchedule();
  await servePages(httpApp, servers.api, ports, options);
  // Vite's middleware writes the response itself, which needs the standard global `Response`
  const listener = getRequestListener(options.plain ? answerByContract(httpApp.fetch) : httpApp.fetch, {
    overrideGlobalObjects: !options.dev,
  });
  for (const name of ["api", "log"] as const) servers[name].on("request", listener);
  for (const name of ["api", "room", "app"] as const) acceptSockets(servers[name], name);
  startAnswering();
  if (options.free) console.log(JSON.stringify(ports));
  else console.log(startupMessage(ports, process.platform));
  if (missed)
    console.log(
      `  Port ${missed} is taken, so this run has a world of its own. For your usual one, end the program that holds the port.\n`,
    );
} catch (error) {
  const { code, port } = error as { code?: string; port?: number };
  if (code !== "EADDRINUSE") throw error;
  console.error(`Port ${port} is taken. End the program that holds it, perhaps another Quorin, and start again.`);
  process.exit(1);
}
