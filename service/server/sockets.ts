import type { IncomingMessage, Server } from "node:http";
import { WebSocket, WebSocketServer } from "ws";
import type { Account } from "../world/accounts";
import { afterCommit } from "../world/kept";
import { parseJsonObject } from "../world/parseJsonObject";
import { createFairDelay } from "./createFairDelay";
import { isViteSocket } from "./listen";

export type Port = "api" | "room" | "app";
type Greet = (socket: WebSocket, query: URLSearchParams, request: IncomingMessage) => void;
const greets = new Map<string, Greet>();

/** Calls `greet` for each websocket that connects to `path` on a port. The ports for rooms and the app have one path, "/". */
export function registerSocketPath(port: Port, path: string, greet: Greet) {
  if (greets.has(port + path)) throw new Error(`Two handlers for websockets to ${path} on the ${port} port`);
  greets.set(port + path, greet);
}

/** The limit for a client that is not logged in, in bytes. */
const maxGuestMessage = 16 << 10;
/** The limit for a message, in bytes. A picture in it has 128 kB, and may be twice as long in JSON. */
const maxMessage = 512 << 10;

const restFor = createFairDelay(100);

/**
 * Calls `listener` with each JSON message of a client. Invalid JSON or an error closes the connection; the client then
 * reconnects. `who`: the account that is logged in on this connection.
 */
export function onJsonMessage<Words>(socket: WebSocket, who: () => Account | undefined, listener: (words: Words) => unknown) {
  socket.on("message", async (text) => {
    if (socket.readyState === WebSocket.CLOSING) return; // a client may take half a minute to close after its login has ended
    const { length } = text as Buffer;
    const speaker = who();
    if (length > maxGuestMessage && !speaker) return socket.close(1009);
    const rest = restFor(speaker ?? socket, length / 1024 + 1); // a client that sends much has to wait while others are served
    if (rest > 0) {
      socket.pause();
      setTimeout(() => socket.resume(), rest);
    }
    try {
      await listener(parseJsonObject(`${text}`) as Words);
    } catch (error) {
      if (!(error instanceof SyntaxError)) console.error(error);
      socket.close();
    }
  });
}

/** Every open socket. `answers`: whether it has responded to the last ping. */
export const openSockets = new Set<{ port: Port; path: string; socket: WebSocket; answers: boolean }>();

/** Closes connections that did not respond to the last ping, since a phone that is cut off cannot say so. */
setInterval(() => {
  for (const line of openSockets) {
    if (!line.answers) line.socket.terminate();
    line.answers = false;
    line.socket.ping();
  }
}, 10_000).unref();

/** Until when each port accepts no connections, in the machine's own time: a shift of the world's clock must not change it. */
const closedUntil = new Map<Port, number>();

/** Closes all connections of a port, as a bad network does, and accepts no new ones for `ms`. */
export function dropConnections(port: Port, ms = 0) {
  closedUntil.set(port, performance.now() + ms);
  for (const line of openSockets) if (line.port === port) line.socket.terminate();
}

/** The most unsent bytes per connection. A client that stops reading must not fill the service's memory. */
const maxUnsentBytes = 8 << 20;

/** A websocket that sends messages only after the changes to the world are written. */
class HonestSocket extends WebSocket {
  override send(frame: Parameters<WebSocket["send"]>[0], hasLeft?: object) {
    afterCommit(() => {
      super.send(frame, hasLeft as (() => void) | undefined);
      if (this.bufferedAmount > maxUnsentBytes) this.terminate();
    });
  }

  override close(code?: number, reason?: string) {
    afterCommit(() => super.close(code, reason));
  }
}

export function acceptSockets(server: Server, port: Port) {
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: maxMessage,
    WebSocket: HonestSocket,
    allowSynchronousEvents: false, // one message per turn of the event loop, so that a busy client does not delay others
  });
  server.on("upgrade", (request, stream, head) => {
    if (isViteSocket(server, request)) return; // Vite accepts it and handles its errors, which would otherwise crash the service
    const address = `http://localhost${request.url}`;
    if (!URL.canParse(address)) return void stream.destroy();
    const { pathname: path, searchParams } = new URL(address);
    const greet = greets.get(port + path);
    if (!greet || performance.now() < (closedUntil.get(port) ?? 0)) return void stream.destroy();
    sockets.handleUpgrade(request, stream, head, (socket) => {
      const line = { port, path, socket, answers: true };
      openSockets.add(line);
      socket.on("pong", () => (line.answers = true));
      socket.on("close", () => openSockets.delete(line));
      socket.on("error", () => socket.terminate());
      greet(socket, searchParams, request);
    });
  });
}
