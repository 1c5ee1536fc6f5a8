/*
 * Raises two uncaught errors in a guest's page and expects the service's crash list to gain
 * exactly these two, in this order, each with the package's version and the address of the page's
 * module script.
 */
import app from "../../package.json" with { type: "json" };
import { expect, test } from "../journey";

test("uncaught errors reach the service's log, with the build in which they happened", async ({ service }) => {
  const crashes = () => service.call("crashes", {});
  const before = (await crashes()).length;
  const page = await service.guest();
  await expect(page.getByRole("tab").first()).toBeVisible();
  const from = { version: app.version, build: await page.locator("script[type=module]").getAttribute("src") };
  // Without void, evaluate would wait for the promise and handle its rejection, so nothing would
  // stay uncaught.
  await page.evaluate(() => void Promise.reject(new Error("A lost promise")));
  await page.evaluate(() => reportError(new Error("A listener that failed")));
  await expect
    .poll(async () => (await crashes()).slice(before))
    .toMatchObject([
      { exception: "Error: A lost promise", ...from },
      { exception: "Error: A listener that failed", ...from },
    ]);
});
