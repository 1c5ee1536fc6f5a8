/*
 * Checks the identity form together with the simulated Alipay window that confirms it. The tests
 * share `fill` for valid details, and use the payApp helpers to open the window, answer in it and
 * return. One covers the normal way including a return without consent, the other a blocked window
 * and a browser that lacks `window.navigation`.
 */
import type { Page } from "@playwright/test";
import { expect, test } from "../journey";
import { answerPayApp, openPayApp, returnFromPayApp } from "../pay/payApp";

const fill = async (page: Page) => {
  await page.getByLabel("真实姓名").fill("林小柚");
  await page.getByLabel("身份证号").fill("110101199003071234");
};

test("Alipay checks a user's identity, once and for all, in a window that closes afterwards", async ({ service }) => {
  const page = await (await service.person({ name: "阿柚" })).open("/idCard");
  const next = page.getByRole("button", { name: "下一步" });
  await page.getByLabel("真实姓名").fill("林小柚");
  // This number has 17 digits, one short of the full 18, so the form must not go on.
  await page.getByLabel("身份证号").fill("11010119900307123");
  await expect(next).toBeDisabled();
  await fill(page);

  await next.click();
  // The first visit ends without consent. The form must keep its entries, so that the user can try
  // again.
  await answerPayApp(await openPayApp(page, "确定"), "返回");
  await returnFromPayApp(page);
  await expect(page.getByLabel("真实姓名")).toHaveValue("林小柚");

  await next.click();
  const alipay = await openPayApp(page, "确定");
  const agree = alipay.getByRole("button", { name: "确认" });
  await agree.waitFor();
  await alipay.evaluate(() => void (window.close = () => {})); // not every provider's page closes itself
  // The wait for the response starts together with the click. `finished` then makes sure the whole
  // answer has arrived before the test returns to the app.
  const [answer] = await Promise.all([alipay.waitForResponse("**/certifier*"), agree.click()]);
  await answer.finished();
  // With `close` disabled above, the window cannot shut itself, so the app has to close it upon
  // the return.
  await Promise.all([alipay.waitForEvent("close"), returnFromPayApp(page)]);
  await expect(page.getByText("身份认证成功", { exact: true })).toBeVisible();
  await expect(page.getByText("林小柚")).toBeVisible();
  await expect(next).toBeHidden();
  await page.reload();
  // Of the 18 digits, the first four and the last four are shown, with ten stars between.
  await expect(page.getByText("1101**********1234")).toBeVisible();
});

test("a user can go on to Alipay by a tap where the browser blocks its window or hides where the page leads", async ({
  service,
}) => {
  const page = await (await service.person()).open("/idCard");
  const begin = async () => {
    await page.getByRole("button", { name: "下一步" }).click();
    await page.getByRole("button", { name: "确定" }).click();
    await expect(page.getByRole("button", { name: "打开支付宝" })).toBeVisible();
  };
  await fill(page);
  await page.evaluate(() => {
    const { open } = window;
    // Blocks a single window: the first call puts the real function back and returns null, as a
    // popup blocker would.
    window.open = () => {
      window.open = open;
      return null;
    };
  });
  await begin();
  await page.frameLocator("iframe").getByRole("link", { name: "直接打开" }).click();
  await page.frameLocator("dialog iframe").getByRole("button", { name: "返回" }).click();

  // Simulates WebKit, which lacks this object.
  await page.addInitScript(() => Object.defineProperty(window, "navigation", { value: undefined }));
  await begin();
  await answerPayApp(await openPayApp(page, "打开支付宝"), "确认");
  await returnFromPayApp(page);
  await expect(page.getByText("身份认证成功", { exact: true })).toBeVisible();
});
