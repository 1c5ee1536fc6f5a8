import { expect, test } from "../journey";

test("what nobody caught reaches the service's log", async ({ service }) => {
  const crashes = async () => (await service.call("crashes", {})).map(({ exception }) => exception);
  const before = (await crashes()).length;
  const page = await service.guest();
  await expect(page.getByRole("tab").first()).toBeVisible();
  await page.evaluate(() => void Promise.reject(new Error("A lost promise")));
  await page.evaluate(() => reportError(new Error("A listener that failed")));
  await expect
    .poll(async () => (await crashes()).slice(before))
    .toEqual(["Error: A lost promise", "Error: A listener that failed"]);
});
