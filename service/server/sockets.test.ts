import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { expect, test, vi } from "vitest";
import { WebSocket } from "ws";

test("a line that answers no ping is dropped, and one that cannot be read; the others stay", async () => {
  vi.useFakeTimers({ toFake: ["setInterval"] });
  const { acceptSockets, onSocket, open } = await import("./sockets");
  onSocket("app", "/", () => {});
  const server = createServer();
  acceptSockets(server, "app");
  await once(server.listen(0), "listening");
  const address = `ws://127.0.0.1:${(server.address() as AddressInfo).port}`;
  const connect = async (autoPong: boolean) => {
    const socket = new WebSocket(address, { autoPong });
    await once(socket, "open");
    return socket;
  };
  const [dead, alive] = [await connect(false), await connect(true)];

  await once(new WebSocket(`${address}//`), "error");
  await once(new WebSocket(address, "vite-hmr"), "open"); // no Vite is here to take it
  const lost = once(dead, "close");
  vi.advanceTimersByTime(10_000);
  await vi.waitUntil(() => [...open].some(({ answers }) => answers));
  vi.advanceTimersByTime(10_000);
  await lost;
  expect(alive.readyState).toBe(WebSocket.OPEN);
  alive.close();
  server.close();
});
