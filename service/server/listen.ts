import { existsSync, readdirSync } from "node:fs";
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";

export type Ports = Record<"api" | "log" | "room" | "app", number>;
type Servers = Record<keyof Ports, Server>;

/** Which of this machine's addresses are open: all of them, or the one that was named. */
export let openHost = "";

const first: Ports = { api: 8080, log: 8081, room: 6545, app: 8545 };
const sets = 50;

/** All of them or none. A port 0 becomes any free one. */
export async function listen(ports: Ports, host: string): Promise<[Servers, Ports]> {
  const opened = (Object.keys(first) as (keyof Ports)[]).map(async (name) => {
    const server = createServer();
    await new Promise<void>((done, fail) => server.once("error", fail).listen(ports[name], host, done));
    return [name, server] as const;
  });
  const ends = await Promise.allSettled(opened);
  const servers = ends.flatMap((end) => (end.status === "fulfilled" ? [end.value] : []));
  const failed = ends.find((end) => end.status === "rejected");
  if (failed) {
    await Promise.all(servers.map(([, server]) => new Promise((closed) => server.close(closed))));
    throw failed.reason;
  }
  openHost = host;
  const taken = servers.map(([name, server]) => [name, (server.address() as AddressInfo).port]);
  return [Object.fromEntries(servers) as Servers, Object.fromEntries(taken)];
}

/** The first free set of ports; one that has a world in this folder comes before all others, since browsers keep logins by port. */
export async function listenBeside(worlds: string, host: string) {
  const known = existsSync(worlds) ? readdirSync(worlds) : [];
  const all = Array.from({ length: sets }, (_, set) => set * 10);
  const own = all.filter((by) => known.includes(`${first.api + by}`));
  let taken: unknown;
  for (const by of new Set([...own, ...all])) {
    const ports = Object.fromEntries(Object.entries(first).map(([name, port]) => [name, port + by])) as Ports;
    try {
      return await listen(ports, host);
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== "EADDRINUSE") throw error;
      taken = error;
    }
  }
  throw taken;
}
