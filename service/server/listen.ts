import { existsSync, readdirSync } from "node:fs";
import { createServer, type IncomingMessage, type Server } from "node:http";
import { type AddressInfo, connect } from "node:net";
import type { Duplex } from "node:stream";

export type Ports = Record<"api" | "log" | "room" | "app", number>;
type Servers = Record<keyof Ports, Server>;

/** The address on which the service listens: that of one interface, or a wildcard such as `0.0.0.0`. */
export let listenAddress = "";

const first: Ports = { api: 8080, log: 8081, room: 6545, app: 8545 };
const sets = 50;

/** Whether a websocket is for Vite, which accepts it itself. */
export const isViteSocket = (server: Server, { headers }: IncomingMessage) =>
  server.listenerCount("upgrade") > 1 && !!headers["sec-websocket-protocol"]?.startsWith("vite-");

const letIns: (() => void)[] = [];

/** Creates a server whose requests wait until `startAnswering`. */
function createWaitingServer() {
  // the default closes idle connections after 5 s: a busy phone notices too late, and its next request is lost
  const server = createServer({ keepAliveTimeout: 55_000 });
  const request = (...one: unknown[]) => void letIns.push(() => server.emit("request", ...one));
  const upgrade = (asked: IncomingMessage, stream: Duplex, head: Buffer) => {
    if (isViteSocket(server, asked)) return;
    stream.on("error", () => {}); // without this a client that disconnects while it waits would end the service
    letIns.push(() => server.emit("upgrade", asked, stream, head));
  };
  server.on("request", request).on("upgrade", upgrade);
  letIns.push(() => server.off("request", request).off("upgrade", upgrade));
  return server;
}

/** Handles the waiting requests. Call this once all handlers are registered. */
export function startAnswering() {
  for (const go of letIns.splice(0)) go();
}

/** Whether a program answers at `::1`, where browsers look first for names below `localhost`. */
const isTakenOnIpv6 = (port: number) =>
  new Promise<boolean>((done) => {
    const socket = connect({ port, host: "::1", timeout: 200 }); // a firewall may drop the request
    const end = (isTaken: boolean) => {
      socket.destroy();
      done(isTaken);
    };
    socket.once("connect", () => end(true));
    socket.once("error", () => end(false));
    socket.once("timeout", () => setImmediate(end, false)); // on a busy machine the connection may be noticed only now
  });

/** Listens on all ports, or on none if one is taken. A port 0 becomes any free one. */
export async function listen(ports: Ports, host: string): Promise<[Servers, Ports]> {
  const opened = (Object.keys(first) as (keyof Ports)[]).map(async (name) => {
    const port = ports[name];
    if (await isTakenOnIpv6(port)) throw Object.assign(new Error(`[::1]:${port} is taken`), { code: "EADDRINUSE", port });
    const server = createWaitingServer();
    await new Promise<void>((done, fail) => server.once("error", fail).listen(port, host, done));
    return [name, server] as const;
  });
  const ends = await Promise.allSettled(opened);
  const servers = ends.flatMap((end) => (end.status === "fulfilled" ? [end.value] : []));
  const failed = ends.find((end) => end.status === "rejected");
  if (failed) {
    await Promise.all(servers.map(([, server]) => new Promise((closed) => server.close(closed))));
    throw failed.reason;
  }
  listenAddress = host;
  const taken = servers.map(([name, server]) => [name, (server.address() as AddressInfo).port]);
  return [Object.fromEntries(servers) as Servers, Object.fromEntries(taken)];
}

/**
 * Listens on the first free set of ports, preferably one with a stored world, as browsers store logins by port. `missed`: the
 * port of the first stored world, if another program has taken it.
 */
export async function listenOnFreePorts(worlds: string, host: string): Promise<[Servers, Ports, missed: number | undefined]> {
  const known = existsSync(worlds) ? readdirSync(worlds) : [];
  const all = Array.from({ length: sets }, (_, set) => set * 10);
  const own = all.filter((by) => known.includes(`${first.api + by}`));
  let taken: unknown;
  let missed: number | undefined;
  for (const by of new Set([...own, ...all])) {
    const ports = Object.fromEntries(Object.entries(first).map(([name, port]) => [name, port + by])) as Ports;
    try {
      return [...(await listen(ports, host)), missed];
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== "EADDRINUSE") throw error;
      if (own.includes(by)) missed ??= (error as { port?: number }).port;
      taken = error;
    }
  }
  throw taken;
}
