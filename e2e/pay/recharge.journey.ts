import type { Page } from "@playwright/test";
import { expect, test } from "../journey";

const pay = async (page: Page, way: string, amount = "50") => {
  await page.getByRole("button", { name: amount, exact: true }).click();
  await page.getByRole("button", { name: `支付 ￥${amount}` }).click();
  await page.getByRole("button", { name: way }).click();
  return page.frameLocator("dialog iframe");
};
test("coins are bought through a payment app once, and whoever gives up pays nothing", async ({ service }) => {
  const me = await service.person({ name: "阿柚" });
  const page = await me.open("/recharge");
  const balance = async () => (await service.call("people", {})).find(({ uid }) => uid === me.uid)?.money;

  const first = await pay(page, "支付宝");
  await first.getByRole("button", { name: "取消" }).click();
  await expect(page.getByText("支付已取消")).toBeVisible();
  expect(await balance()).toBe(0);

  // he is back before the payment app has told the service
  const second = await pay(page, "微信");
  await second.getByRole("button", { name: "确认付款" }).waitFor();
  await service.call("fault", { path: "cashier", delay: 700, times: 1 });
  await second.getByRole("button", { name: "确认付款" }).dblclick();
  await page.evaluate(() => document.querySelector("dialog")?.close());
  await expect(page.getByRole("heading", { name: "余额充值" })).toBeHidden();
  expect(await balance()).toBe(5000);
});
