/*
 * Runs the one-key login against the operator's page in an iframe, with one button per round on
 * the same page, and then once more offline.
 */
import { expect } from "../journey";
import { openPhone, test } from "./harness";
import type { Phone } from "./phone";

declare const phone: Phone;

test("the operator's page returns a token, leads to another login, is closed, fails, or does not respond", async ({
  service,
  script,
}) => {
  const page = await openPhone(service, script);
  const operator = page.frameLocator("iframe");
  // An error and a page that does not respond both end as undefined, not as a result code.
  for (const [button, answer] of [
    ["本机号码一键登录", { resultCode: "8000", token: expect.any(String) }],
    ["其他方式登录", { resultCode: "-72932" }],
    ["关闭", { resultCode: "-72931" }],
    ["模拟出错", undefined],
    ["模拟不回应", undefined],
  ] as const) {
    // Not awaited yet, because the promise settles only after the click below.
    const answered = page.evaluate(() => phone.askNumber());
    await expect(operator.getByText("139****")).toBeVisible();
    await operator.getByRole("button", { name: button }).click();
    expect(await answered).toEqual(answer);
    await expect(page.locator("dialog")).toHaveCount(0);
  }
  await page.context().setOffline(true);
  // Opens no page while offline, because the user could not leave an empty one.
  await expect(page.evaluate(() => phone.askNumber())).resolves.toBeUndefined();
});
