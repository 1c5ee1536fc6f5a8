import { expect, test } from "../journey";

test.use({ dev: true });
test.setTimeout(60_000); // the first page is put together while it loads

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
  await expect(page.locator('img[src*="100000005"]')).toHaveCount(60, { timeout: 30_000 });
  await expect(missing).toHaveAttribute("src", /^data:/);
  expect(asked.filter((path) => path.includes("100000005"))).toHaveLength(1);

  lost = false;
  await page.evaluate(() => dispatchEvent(new Event("online")));
  await expect(missing).toHaveAttribute("src", /100000003/);
});
