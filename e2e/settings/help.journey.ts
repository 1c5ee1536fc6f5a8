/*
 * Opens the help, the company's site and the agreement in turn: the first and last appear in a
 * frame within the page, the site in a tab of its own.
 */
import { expect, test } from "../journey";

test("a user reads the help, the company's site and the agreement, also after a reload", { tag: "@iphone" }, async ({
  service,
}) => {
  const page = await (await service.person({ name: "阿柚" })).open("/help");
  const question = page.getByRole("button", { name: "收入提现" });
  await expect(question).toBeVisible(); // the login is stored now, which the reload needs
  await page.reload();
  await question.click();
  await expect(page.frameLocator("iframe").getByText("收入在订单完成后进入钱包")).toBeVisible();

  await page.goto(`${service.address}/about`);
  await expect(page.getByText("客服微信")).toBeVisible();
  // The listener is set up before the click that opens the tab, and awaited afterwards.
  const site = page.context().waitForEvent("page");
  await page.getByRole("button", { name: "Quorin" }).click();
  await expect((await site).getByText("进房间，找朋友")).toBeVisible();
  await page.getByRole("button", { name: "服务和隐私协议" }).click();
  await expect(page.frameLocator("iframe").getByText("欢迎来到Quorin")).toBeVisible();
});
