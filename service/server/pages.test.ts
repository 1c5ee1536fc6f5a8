import type { Server } from "node:http";
import { Hono } from "hono";
import { expect, test } from "vitest";
import { servePages } from "./pages";

test("a browser that opens a numeric address of this machine is led to the app's own host", async () => {
  const http = new Hono();
  await servePages(http, {} as Server, { api: 8080, log: 0, room: 0, app: 0 }, { dev: false, plain: false, client: "." });
  const open = async (host: string, accept = "text/html,*/*") => {
    const { status, headers } = await http.request(`http://${host}/room/7?device=2`, { headers: { accept } });
    return headers.get("location") ?? status;
  };
  for (const host of ["127.0.0.1:8080", "[::1]:8080", "0.0.0.0:8080"])
    expect(await open(host)).toBe("http://api.quorin.localhost:8080/room/7?device=2");
  expect(await open("127.0.0.1:8080", "*/*")).toBe(200);
  expect(await open("api.quorin.localhost:8080")).toBe(200);
  expect(await open("localhost:8080")).toBe(200);
});
