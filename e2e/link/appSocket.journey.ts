import type { WebSocket } from "@playwright/test";
import { expect, test } from "../journey";

test("the app's own websocket comes back by itself, and there is only one", async ({ service }) => {
  const ann = await service.person();
  const page = await ann.open();
  await expect(page.getByRole("tab").first()).toBeVisible(); // from now on the phone knows who it belongs to

  const sockets: WebSocket[] = [];
  page.on("websocket", (socket) => socket.url().includes(`:${service.ports.app}`) && sockets.push(socket));
  const live = () => sockets.filter((socket) => !socket.isClosed()).length;
  await page.reload();
  await expect.poll(live).toBe(1);
  await service.call("cut", { port: "app" });
  await expect.poll(() => sockets.length).toBe(2);
  expect(live()).toBe(1);
});
