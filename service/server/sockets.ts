import type { IncomingMessage, Server } from "node:http";
import { WebSocket, WebSocketServer } from "ws";
import type { Account } from "../world/accounts";
import { afterCommit } from "../world/kept";
import { parseJsonObject } from "../world/parseJsonObject";
import { fairDelay } from "./fairDelay";
import { isViteSocket } from "./listen";

export type Port = "api" | "room" | "app";
type Greet = (socket: WebSocket, query: URLSearchParams, request: IncomingMessage) => void;
const greets = new Map<string, Greet>();

/** Whoever connects to `path` on a port meets `greet`. The room's and the app's port have one path, "/". */
export function registerSocketPath(port: Port, path: string, greet: Greet) {
  if (greets.has(port + path)) throw new Error(`Two greet whoever connects to ${path} on the ${port} port`);
  greets.set(port + path, greet);
}

/** In bytes. Strangers say no larger word. */
const large = 16 << 10;
/** A picture in a message has 128 kB, and may be twice as long in JSON. */
const largest = 512 << 10;

const restFor = fairDelay(100);

/**
 * Hears what a client says, in JSON. What is none ends its line, and so does a fault of ours, which is noted:
 * the client comes back and begins anew. `who`: whoever has logged in on this line.
 */
export function onJsonMessage<Words>(socket: WebSocket, who: () => Account | undefined, listener: (words: Words) => unknown) {
  socket.on("message", async (text) => {
    if (socket.readyState === WebSocket.CLOSING) return; // whose login has ended may take half a minute to hang up
    const { length } = text as Buffer;
    const speaker = who();
    if (length > large && !speaker) return socket.close(1009);
    const rest = restFor(speaker ?? socket, length / 1024 + 1); // the others are heard meanwhile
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

/** Every open socket. */
export const openSockets = new Set<{ port: Port; path: string; socket: WebSocket; answers: boolean }>();

/** A phone that lost its line says nothing: whoever left the last ping unanswered is gone. */
setInterval(() => {
  for (const line of openSockets) {
    if (!line.answers) line.socket.terminate();
    line.answers = false;
    line.socket.ping();
  }
}, 10_000).unref();

/** By the machine's own time: whoever turns the world's clock back means no longer cut. */
const closedUntil = new Map<Port, number>();

/** Cuts the lines of a port, as a bad network does, and takes no new ones for a while. */
export function cutLines(port: Port, ms = 0) {
  closedUntil.set(port, performance.now() + ms);
  for (const line of openSockets) if (line.port === port) line.socket.terminate();
}

/** Who takes nothing in any more must not fill the service with what he is told. In bytes. */
export const mostUnsent = 8 << 20;

/** What it says is true: it leaves once the world's changes are written down. */
class HonestSocket extends WebSocket {
  override send(frame: Parameters<WebSocket["send"]>[0], hasLeft?: object) {
    afterCommit(() => {
      super.send(frame, hasLeft as (() => void) | undefined);
      if (this.bufferedAmount > mostUnsent) this.terminate();
    });
  }

  override close(code?: number, reason?: string) {
    afterCommit(() => super.close(code, reason));
  }
}

export function acceptSockets(server: Server, port: Port) {
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: largest,
    WebSocket: HonestSocket,
    allowSynchronousEvents: false, // who talks without pause is heard one word a turn, and the others have theirs between
  });
  server.on("upgrade", (request, stream, head) => {
    if (isViteSocket(server, request)) return; // a line that nobody takes would end the service when it breaks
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
