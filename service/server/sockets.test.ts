import { EventEmitter, once } from "node:events";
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

test("a line ends with what is no object in JSON, and with a fault of the service, which is noted", async () => {
  const { onWords } = await import("./sockets");
  const noted = vi.spyOn(console, "error").mockReturnValue();
  const endsWith = async (text: string) => {
    const socket = Object.assign(new EventEmitter(), { close: vi.fn() });
    onWords<object>(socket as never, async (words) => {
      if ("stumble" in words) throw new Error("stumbles");
    });
    socket.emit("message", text);
    await new Promise(setImmediate);
    return socket.close.mock.calls.length;
  };
  expect([await endsWith("{}"), await endsWith("{"), await endsWith("null"), noted.mock.calls.length]).toEqual([0, 1, 1, 0]);
  expect([await endsWith('{"stumble":1}'), noted.mock.calls.length]).toEqual([1, 1]);
  noted.mockRestore();
});
