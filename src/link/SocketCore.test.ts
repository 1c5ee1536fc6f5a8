/*
 * Runs `SocketCore` against a real websocket server on this machine, and in the last test against
 * a fake class. The server answers pings with a time and collects all other requests. `connect`
 * opens a socket whose owner records states and frames; aborting `life` after each test ends it.
 */
import type { AddressInfo } from "node:net";
import { encode } from "@msgpack/msgpack";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { WebSocket, WebSocketServer } from "ws";
import { clock } from "../base/clock";
import { Config } from "../base/phone/Config";
import { SocketClosed, SocketCore } from "./SocketCore";

await Config.init();
let server: WebSocketServer;
let life: AbortController;
const requests: { op: string; index: number }[] = [];

beforeEach(async () => {
  const window = new EventTarget();
  vi.stubGlobal("WebSocket", WebSocket);
  // The socket's constructor listens for `online` on the global object, which has no such method
  // in Node.
  vi.stubGlobal("addEventListener", window.addEventListener.bind(window));
  requests.length = 0;
  life = new AbortController();
  server = new WebSocketServer({ port: 0 });
  server.on("connection", (socket) =>
    socket.on("message", (text) => {
      const request = JSON.parse(`${text}`);
      // Lies 100 seconds behind this machine, so that a test can tell the service's clock from the
      // local one.
      if (request.op === "ping") socket.send(encode(Math.floor(Date.now() / 1000) - 100));
      else requests.push(request);
    }),
  );
  await new Promise((done) => server.once("listening", done));
});
afterEach(() => {
  life.abort();
  server.close();
});

function connect(retryAfter: () => number | undefined = () => 10) {
  const states: string[] = [];
  const heard: unknown[] = [];
  const address = () => `ws://127.0.0.1:${(server.address() as AddressInfo).port}`;
  const core = new SocketCore(
    { address, retryAfter, handleFrame: (frame) => heard.push(frame), changed: (state) => states.push(state) },
    life.signal,
  );
  core.open();
  return { core, states, heard };
}
const clients = () => [...server.clients];
const open = (core: SocketCore) => vi.waitUntil(() => core.isOpen);

test("a socket that is opened many times has one connection, and none after its life has ended", async () => {
  const { core, states } = connect();
  for (let times = 0; times < 5; times++) core.open();
  await open(core);
  await vi.waitUntil(() => clients().length === 1);
  // Each `open` aborts the turn before it, so the five replaced connections never report that they
  // opened.
  expect(states.filter((state) => state === "Open")).toHaveLength(1);
  core.open();
  life.abort();
  core.open();
  await vi.waitUntil(() => clients().length === 0);
  expect(core.isOpen).toBe(false);
});

test("after a lost connection the socket rejects waiting requests, reconnects, and continues their numbers", async () => {
  const { core } = connect();
  await open(core);
  const lost = core.send("first");
  await vi.waitUntil(() => requests.length === 1);
  clients()[0]?.terminate();
  await expect(lost).rejects.toBeInstanceOf(SocketClosed);
  await expect(core.send("meanwhile")).rejects.toBeInstanceOf(SocketClosed);
  await open(core);
  void core.send("later");
  await vi.waitUntil(() => requests.length === 2);
  // Pings and unsent requests use up numbers too: the first ping takes 1, `first` 2, `meanwhile`
  // 3, and the ping after the reconnect 4.
  expect(requests).toMatchObject([
    { op: "first", index: 2, data: {} },
    { op: "later", index: 5 },
  ]);
});

test("the socket gives up when its owner says so", async () => {
  let ends = 0;
  server.on("connection", (socket) => socket.terminate());
  connect(() => (++ends < 3 ? 0 : undefined));
  await vi.waitUntil(() => ends === 3);
  await new Promise((done) => setTimeout(done, 30));
  expect(ends).toBe(3);
});

test("an unreadable frame is ignored, an invalid text changes only itself, and the first response sets the clock", async () => {
  vi.spyOn(console, "warn").mockReturnValue();
  vi.useFakeTimers({ toFake: ["Date", "performance"] }); // a fake clock, as a busy machine delays the response
  const { core, heard } = connect();
  await open(core);
  const [client] = clients();
  const odd = Buffer.from([0x81, 0xa1, 0x61, 0xa2, 0xc3, 0x28]);
  // The first frame is no ArrayBuffer and the second fails to unpack, so neither reaches the
  // owner. The third does, with the invalid part of its text replaced.
  for (const frame of ["text", Buffer.from([0xdd, 255, 255, 255, 255]), odd]) client?.send(frame);
  client?.send(encode({ name: "last" }));
  await vi.waitUntil(() => heard.length > 1);
  expect(heard).toEqual([{ a: "\ufffd(" }, { name: "last" }]);
  await expect.poll(() => clock.unix).toBe(Math.floor(Date.now() / 1000) - 100);
  vi.useRealTimers();
});

test.each([
  ["answers pings, as long as it lives", 2, 2],
  ["tells only the time, at the start", 0, 1],
])("a silent connection is replaced where the service %s", async (_, answers, opened) => {
  vi.useFakeTimers();
  const lines: Line[] = [];
  class Line {
    static OPEN = 1;
    readyState = 1;
    onopen = () => {};
    onmessage = (_: object) => {};
    pings = 0;
    constructor() {
      lines.push(this);
    }
    send() {
      // Responds within `send`. With `answers` at 0 the opening ping still gets its response, as
      // the count starts at 0. The copy makes `buffer` hold just the encoded bytes.
      if (this.pings++ <= answers) this.onmessage({ data: Uint8Array.from(encode(5)).buffer });
    }
    close() {}
  }
  vi.stubGlobal("WebSocket", Line);
  const owner = { address: () => "ws://127.0.0.1", retryAfter: () => 500, handleFrame() {}, patience: 15_000 };
  new SocketCore(owner, life.signal).open();
  lines[0]?.onopen();
  // In the first case the pings at 5 and 10 seconds are answered. At 30 seconds the fourth ping
  // since then is due: 4 × 5000 = 20,000 exceeds the patience of 15,000, so a new connection
  // follows 500 ms later. In the second case the only response comes before any counted ping, so
  // it does not prove that pings are answered, and the patience never applies.
  await vi.advanceTimersByTimeAsync(35_000);
  vi.useRealTimers();
  expect(lines).toHaveLength(opened);
});
