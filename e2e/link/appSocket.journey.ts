import type { WebSocket } from "@playwright/test";
import { expect, test } from "../journey";

test("the app's own websocket comes back by itself, and there is only one", async ({ service }) => {
  const ann = await service.person();
  const first = await ann.open();
  await expect(first.getByRole("tab").first()).toBeVisible(); // from now on the phone knows who it belongs to

  const page = await first.context().newPage();
  const sockets: WebSocket[] = [];
  page.on("websocket", (socket) => socket.url().includes(`:${service.ports.app}`) && sockets.push(socket));
  const live = () => sockets.filter((socket) => !socket.isClosed()).length;
  await page.goto(service.address);
  await expect.poll(live).toBe(1);
  await sockets[0]?.waitForEvent("framesent"); // a ping: the service has it now
  await service.call("cut", { port: "app" });
  await expect.poll(() => sockets.length).toBe(2);
  await expect.poll(live).toBe(1);
});
