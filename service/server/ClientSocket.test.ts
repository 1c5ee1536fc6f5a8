/*
 * Runs `ClientSocket` over real connections to a local server. The socket path is registered once,
 * and `connect` replaces the action that it runs for a new connection, so each test decides what
 * the server does with its socket.
 */
import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { decode } from "@msgpack/msgpack";
import { expect, test } from "vitest";
import { WebSocket } from "ws";
import { ClientSocket } from "./ClientSocket";
import { acceptSockets, registerSocketPath } from "./sockets";

let greet = (_: ClientSocket) => {};
registerSocketPath("app", "/", (socket, _, request) => greet(new ClientSocket(socket, request.socket)));

/**
 * `greet` has to be set before the client connects, because the server calls it on connection.
 * Port 0 lets the system choose a free port.
 */
async function connect(act: typeof greet) {
  greet = act;
  const server = createServer();
  acceptSockets(server, "app");
  await once(server.listen(0), "listening");
  return new WebSocket(`ws://127.0.0.1:${(server.address() as AddressInfo).port}/`);
}

test("messages to a crowd are gathered until a response follows them, and arrive complete and in order before it", async () => {
  // The sizes lie on both sides of 125 and 65,535 bytes, where the WebSocket protocol changes how
  // it writes a frame's length.
  const sizes = [0, 125, 126, 65_535, 65_536, 200_000];
  let gathered = 0;
  const phone = await connect((wire) => {
    for (const size of sizes) wire.post(new Uint8Array(size).fill(7), true);
    // Must be read before `send`, which uncorks the stream. The expected amount exceeds the
    // 331,322 bytes of content because each frame also has a header.
    gathered = wire.stream.writableLength;
    wire.send("an answer");
  });
  const heard: Buffer[] = [];
  phone.on("message", (frame: Buffer) => heard.push(frame));
  await expect.poll(() => heard.length).toBe(sizes.length + 1);
  expect(heard.slice(0, -1).map((frame) => frame.equals(Buffer.alloc(frame.length, 7)) && frame.length)).toEqual(sizes);
  expect(decode(heard.at(-1) as Buffer)).toBe("an answer");
  expect(gathered).toBeGreaterThan(sizes.reduce((sum, size) => sum + size));
  phone.terminate();
});

test("a client that stops reading is disconnected", async () => {
  let line: ClientSocket | undefined;
  const phone = await connect((wire) => (line = wire));
  await once(phone, "open");
  // A paused client stays connected but reads nothing, so the frames of 1 MiB that each poll posts
  // pile up on the server.
  phone.pause();
  const frame = new Uint8Array(1 << 20);
  await expect
    .poll(() => {
      line?.post(frame, false);
      return line?.socket.readyState;
    })
    .not.toBe(WebSocket.OPEN);
  phone.terminate();
});
