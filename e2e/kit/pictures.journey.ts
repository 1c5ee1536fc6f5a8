import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import sharp from "sharp";
import { expect, test } from "../journey";

test("sixty rows share one transfer, and what failed comes with the network", async ({ service }) => {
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
  expect(asked.filter((path) => path.includes("100000005"))).toHaveLength(1);

  lost = false;
  await page.evaluate(() => dispatchEvent(new Event("online")));
  await expect(missing).toHaveAttribute("src", /100000003/);
});

test("a broken copy that the browser has kept gives way to the whole picture", async ({ service }) => {
  const sent = [Buffer.from("broken"), Buffer.from("still broken")];
  const whole = await sharp({ create: { width: 9, height: 9, channels: 3, background: "#9956d4" } })
    .png()
    .toBuffer();
  const storage = createServer((_, answer) => {
    answer.writeHead(200, { "content-type": "image/png", "cache-control": "max-age=31536000" }).end(sent.shift() ?? whole);
  });
  await new Promise<void>((ready) => storage.listen(0, "127.0.0.1", ready));
  const icon = `http://pictures.quorin.localhost:${(storage.address() as AddressInfo).port}/ann.png`;
  const page = await (await service.person({ icon })).open("/");
  await page.getByRole("tab", { name: "我的" }).tap();
  await expect.poll(() => sent.length).toBe(0);
  await expect(async () => {
    await page.evaluate(() => dispatchEvent(new Event("online")));
    await expect(page.locator(`img[src="${icon}"]`).first()).toBeVisible({ timeout: 1000 });
  }).toPass();
  storage.close();
});
