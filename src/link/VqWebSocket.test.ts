/*
 * Leads one `VqWebSocket` through logins, a request and a logout, with all its connections
 * redirected to a local server. The server notes the token of each connection, leaves pings
 * unanswered, and replies to any other request with an event and two equal responses. `login`
 * stores the session's values first and then emits the event.
 */
import type { AddressInfo } from "node:net";
import { encode } from "@msgpack/msgpack";
import { expect, test, vi } from "vitest";
import { WebSocket, WebSocketServer } from "ws";
import { eventCenter } from "../base/events";
import { Config } from "../base/phone/Config";
import { Session } from "../base/session/Session";
import { VqWebSocket } from "./VqWebSocket";

test("the socket connects at each login, closes at the logout, and gives responses to their callers", async () => {
  const server = new WebSocketServer({ port: 0 });
  await new Promise((done) => server.once("listening", done));
  const { port } = server.address() as AddressInfo;
  const tokens: (string | null)[] = [];
  server.on("connection", (socket, { url }) => {
    tokens.push(new URL(url ?? "", "ws://localhost").searchParams.get("token"));
    socket.on("message", (text) => {
      const { op, index } = JSON.parse(`${text}`);
      if (op === "ping") return;
      socket.send(encode({ name: "on.gift.reward", data: { id: 7 } }));
      // The first copy goes to the caller. The second finds nobody waiting any more and is heard
      // as a plain message, without its `_index`.
      for (const _ of "ab") socket.send(encode({ _index: index, name: "ok" }));
    });
  });
  vi.stubGlobal("addEventListener", () => {});
  vi.stubGlobal(
    "WebSocket",
    class extends WebSocket {
      constructor(address: string) {
        // Replaces only the host and port; the query stays, as the server reads the token from it.
        super(address.replace(/\/\/[^?/]+/, `//127.0.0.1:${port}`));
      }
    },
  );
  const life = new AbortController();
  const heard: unknown[] = [];
  eventCenter.addListener("Websocket.Event.Message", (message) => heard.push(message), life.signal);
  await Config.init();

  const socket = new VqWebSocket(life.signal);
  await expect(socket.send("gameJoin")).rejects.toThrow("网络连接异常");
  const login = async (token: string) => {
    await Session.setValues({ uid: 5, token, game_login_token: token });
    eventCenter.emit("event.login", { origin: 0, now: 7 });
  };
  await login("first&");
  await login("second");
  await vi.waitUntil(() => tokens.includes("second"));
  // The second login replaces the first connection, so just one client may remain.
  await vi.waitUntil(() => server.clients.size === 1);

  expect(await socket.send("gameJoin")).toEqual({ _index: 4, name: "ok" });
  await vi.waitUntil(() => heard.length === 2);
  expect(heard).toEqual([
    { name: "on.gift.reward", data: { id: 7 } },
    { name: "ok", data: undefined },
  ]);

  eventCenter.emit("event.login", { origin: 0, now: 7 });
  // Follows the login at once, so the logout must also stop a connection that is still being made.
  Session.logout();
  await vi.waitUntil(() => server.clients.size === 0);
  await new Promise((done) => setTimeout(done, 700)); // longer than the pause before a reconnect
  expect(server.clients.size).toBe(0);
  life.abort();
  server.close();
});
