import { once } from "node:events";
import { type AddressInfo, createServer } from "node:net";
import { networkInterfaces } from "node:os";
import { expect, test } from "vitest";
import { WebSocket } from "ws";
import { listen, startAnswering } from "./listen";
import { acceptSockets, registerSocketPath } from "./sockets";

test("requests that come before the world is loaded wait, and are then handled", async () => {
  const [servers, { api }] = await listen({ api: 0, log: 0, room: 0, app: 0 }, "127.0.0.1");
  const asked = fetch(`http://127.0.0.1:${api}/early`).then((answer) => answer.text());
  const line = new WebSocket(`ws://127.0.0.1:${api}/`);
  const opened = once(line, "open");
  const both = ["request", "upgrade"].map((event) => once(servers.api, event));
  await Promise.all(both);

  servers.api.on("request", (request, response) => response.end(request.url));
  registerSocketPath("api", "/", () => {});
  acceptSockets(servers.api, "api");
  startAnswering();
  expect(await asked).toBe("/early");
  await opened;
  line.terminate();
  for (const server of Object.values(servers)) server.close();
});

const hasIpv6 = Object.values(networkInterfaces()).some((addresses) => addresses?.some(({ address }) => address === "::1"));

test.runIf(hasIpv6)("a port counts as taken if another program has it at ::1, which browsers try first", async () => {
  const other = createServer().listen(0, "::1");
  await once(other, "listening");
  const { port } = other.address() as AddressInfo;
  const start = listen({ api: 0, log: 0, room: port, app: 0 }, "127.0.0.1");
  await expect(start).rejects.toMatchObject({ code: "EADDRINUSE", port });
  other.close();
});
