import { EventEmitter, once } from "node:events";
import { createServer } from "node:http";
import { type AddressInfo, connect } from "node:net";
import { expect, test, vi } from "vitest";
import { WebSocket } from "ws";
import type { Account } from "../world/accounts";

test("a connection that does not respond to a ping is closed, and one with an invalid address; the others stay", async () => {
  vi.useFakeTimers({ toFake: ["setInterval"] });
  const { acceptSockets, registerSocketPath, openSockets } = await import("./sockets");
  registerSocketPath("app", "/", () => {});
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
  await once(new WebSocket(address, "vite-hmr"), "open"); // without Vite the service accepts it
  const lost = once(dead, "close");
  vi.advanceTimersByTime(10_000);
  await vi.waitUntil(() => [...openSockets].some(({ answers }) => answers));
  vi.advanceTimersByTime(10_000);
  await lost;
  expect(alive.readyState).toBe(WebSocket.OPEN);
  alive.close();
  server.close();
});

test("invalid JSON closes the connection, and so does an error of the service, which is logged", async () => {
  const { onJsonMessage } = await import("./sockets");
  const noted = vi.spyOn(console, "error").mockReturnValue();
  const endsWith = async (text: string) => {
    const socket = Object.assign(new EventEmitter(), { close: vi.fn() });
    onJsonMessage<object>(
      socket as never,
      () => undefined,
      async (words) => {
        if ("stumble" in words) throw new Error("stumbles");
      },
    );
    socket.emit("message", text);
    await new Promise(setImmediate);
    return socket.close.mock.calls.length;
  };
  expect(await endsWith(`{"text":"${"x".repeat(20_000)}"}`)).toBe(1); // too long for a client that is not logged in
  expect([await endsWith("{}"), await endsWith("{"), await endsWith("null"), noted.mock.calls.length]).toEqual([0, 1, 1, 0]);
  expect([await endsWith('{"stumble":1}'), noted.mock.calls.length]).toEqual([1, 1]);
  noted.mockRestore();
});

test("a user who sends much is slowed down on all connections, and a very long list closes its connection unread", async () => {
  const { onJsonMessage } = await import("./sockets");
  // stops the clock, or else the delays would depend on how busy the machine is
  const clock = vi.spyOn(performance, "now").mockReturnValue(0);
  const [loud, calm] = [{}, {}] as Account[];
  const says = (who: Account | undefined, text: string) => {
    const socket = Object.assign(new EventEmitter(), { close: vi.fn(), pause: vi.fn(), resume: vi.fn() });
    onJsonMessage(
      socket as never,
      () => who,
      () => {},
    );
    socket.emit("message", Buffer.from(text));
    return { rests: socket.pause.mock.calls.length, ends: socket.close.mock.calls.length };
  };
  const picture = `{"picture":"${'\\"[1],'.repeat(10_000)}"}`;
  expect([1, 2, 3].map(() => says(loud, picture).rests)).toEqual([0, 1, 1]);
  expect(says(calm, picture)).toEqual({ rests: 0, ends: 0 });
  for (const part of ["{}", '""', "[]"]) expect(says(calm, `{"list":[${`${part},`.repeat(10_000)}0]}`).ends).toBe(1);
  clock.mockRestore();
});

test("messages that arrive together are handled one per turn, and none after the service has closed the connection", async () => {
  const { acceptSockets, registerSocketPath, onJsonMessage } = await import("./sockets");
  const heard: string[] = [];
  let end = () => {};
  registerSocketPath("room", "/", (socket) => {
    end = () => socket.close();
    onJsonMessage(
      socket,
      () => undefined,
      () => {
        heard.push("word");
        setImmediate(() => heard.push("others"));
      },
    );
  });
  const server = createServer();
  acceptSockets(server, "room");
  await once(server.listen(0), "listening");
  const stream = connect((server.address() as AddressInfo).port); // a raw connection, which closes only when the test does
  const key = Buffer.alloc(16).toString("base64");
  stream.write(
    `GET / HTTP/1.1\r\nHost: x\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Version: 13\r\nSec-WebSocket-Key: ${key}\r\n\r\n`,
  );
  await once(stream, "data");
  const words = Buffer.from([0x81, 0x82, 0, 0, 0, 0, ...Buffer.from("{}")]);
  stream.write(Buffer.concat([words, words]));
  const turns = ["word", "others", "word", "others"];
  await expect.poll(() => heard).toEqual(turns);
  end();
  await once(stream, "data");
  stream.write(words);
  stream.end();
  await once(stream, "close");
  expect(heard).toEqual(turns);
  server.close();
});
