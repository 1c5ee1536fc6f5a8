/*
 * These tests count and shape the answers to picture requests, to see what the app loads, how
 * often, and when it tries again. The first one intercepts requests inside the browser, the others
 * start a small HTTP server with `storage` and give its address to a person as portrait. An
 * `online` event sent by script stands for the network's return, so no connection has to be cut.
 */
import { createServer, type RequestListener } from "node:http";
import type { AddressInfo } from "node:net";
import { Readable } from "node:stream";
import sharp from "sharp";
import { expect, test } from "../journey";

test("sixty rows load the same picture once, and a failed picture loads when the network is back", async ({ service }) => {
  const page = await service.guest();
  const asked: string[] = [];
  let lost = true;
  await page.route("**/storage/**", (route) => {
    const path = decodeURIComponent(new URL(route.request().url()).pathname);
    asked.push(path);
    return path.includes("100000003") && lost ? route.fulfill({ status: 404 }) : route.fallback();
  });
  await page.goto(`${service.address}/gallery/Pictures`);
  const missing = page.getByRole("img", { name: "用户100000003" });
  await expect(page.locator('img[src*="100000005"]')).toHaveCount(60);
  await expect(missing).toHaveAttribute("src", /^.pictures/);
  // Read without polling, because all sixty rows already have their address by now. One request
  // has to serve them all.
  expect(asked.filter((path) => path.includes("100000005"))).toHaveLength(1);

  lost = false;
  await page.evaluate(() => dispatchEvent(new Event("online")));
  await expect(missing).toHaveAttribute("src", /100000003/);
});

/** Starts another host for pictures. `icon` is the address of a portrait there. */
async function storage(answer: RequestListener) {
  const server = createServer(answer);
  // Port 0 lets the system choose a free port, so tests that run at the same time do not collide.
  await new Promise<void>((ready) => server.listen(0, "127.0.0.1", ready));
  const { port } = server.address() as AddressInfo;
  return { icon: `http://pictures.quorin.localhost:${port}/ann.png`, close: () => server.close() };
}

for (const isReadable of [true, false])
  test(`the app loads only the first bytes of a video in place of a portrait, if pages ${isReadable ? "may" : "cannot"} read it`, async ({
    service,
  }) => {
    const films = { asked: 0, coming: 0 };
    // The film has no end, so its response only closes when the browser gives it up. That is what
    // brings `coming` back to 0.
    async function* endless() {
      yield Buffer.from("0000ftypqt");
      for (;;) yield Buffer.alloc(1 << 16);
    }
    const { icon, close } = await storage((_, answer) => {
      films.asked++;
      films.coming++;
      answer.on("close", () => films.coming--);
      // Spreading `false` adds nothing, so without the header the app's scripts cannot read the
      // response, though an image element may still load it.
      const headers = { "content-type": "video/mp4", ...(isReadable && { "access-control-allow-origin": "*" }) };
      Readable.from(endless()).pipe(answer.writeHead(200, headers));
    });
    const page = await (await service.person({ icon })).open("/");
    await page.getByRole("tab", { name: "我的" }).tap();
    // Two requests are expected if the app can read the bytes, and four if it cannot. In both
    // cases none may still be running.
    await expect.poll(() => films).toEqual({ asked: isReadable ? 2 : 4, coming: 0 });
    if (isReadable) {
      // Once the app has been able to read that this is a video, neither the network's return nor
      // a new visit to the tab may request it again.
      await page.evaluate(() => dispatchEvent(new Event("online")));
      await page.getByRole("tab", { name: "聊天" }).tap();
      await page.getByRole("tab", { name: "我的" }).tap();
      await page.waitForTimeout(1000); // more requests would come by now
      expect(films.asked).toBe(2);
    }
    close();
  });

test("a broken picture in the browser's cache is replaced by the whole one", async ({ service }) => {
  const sent = [Buffer.from("broken"), Buffer.from("still broken")];
  const whole = await sharp({ create: { width: 9, height: 9, channels: 3, background: "#9956d4" } })
    .png()
    .toBuffer();
  const { icon, close } = await storage((_, answer) => {
    // The first two requests get broken bytes, and each later one the whole picture, because
    // `shift` on the empty list returns undefined. The browser may keep each answer for a year, so
    // simply asking for the same address again could bring the broken bytes back from its cache.
    answer.writeHead(200, { "content-type": "image/png", "cache-control": "max-age=31536000" }).end(sent.shift() ?? whole);
  });
  const page = await (await service.person({ icon })).open("/");
  await page.getByRole("tab", { name: "我的" }).tap();
  await expect.poll(() => sent.length).toBe(0);
  // One event may come too early to have an effect, so it is sent again until the picture shows.
  await expect(async () => {
    await page.evaluate(() => dispatchEvent(new Event("online")));
    await expect(page.locator(`img[src="${icon}"]`).first()).toBeVisible({ timeout: 1000 });
  }).toPass();
  close();
});
