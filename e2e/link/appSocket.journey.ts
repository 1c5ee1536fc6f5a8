import type { WebSocket } from "@playwright/test";
import { expect, test } from "../journey";

test("the app's own websocket reconnects by itself, and there is only one", async ({ service }) => {
  const ann = await service.person();
  const first = await ann.open();
  await expect(first.getByRole("tab").first()).toBeVisible(); // the login is stored now, which the second page needs

  const page = await first.context().newPage();
  const sockets: WebSocket[] = [];
  const heard = new Set<WebSocket>();
  page.on("websocket", (socket) => {
    if (!socket.url().includes(`:${service.ports.app}`)) return;
    sockets.push(socket);
    socket.once("framesent", () => heard.add(socket)); // a ping: the service knows the socket now
  });
  const live = () => sockets.filter((socket) => !socket.isClosed());
  await page.goto(service.address);
  await expect.poll(() => live().map((socket) => heard.has(socket))).toEqual([true]); // a busy machine may need a second socket
  const [cut] = live();
  await service.call("cut", { port: "app" });
  await expect.poll(() => cut?.isClosed()).toBe(true);
  await expect.poll(() => live().length).toBe(1);
});
