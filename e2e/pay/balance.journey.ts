import { expect, test } from "../journey";
import { answerPayApp, openPayApp } from "./payApp";

test("a user who adds money from his own page sees the new balance in his wallet", async ({ service }) => {
  const me = await service.person({ money: 1250, cash: 900 });
  const page = await me.open("/");
  await page.getByRole("tab", { name: "我的" }).click();
  await page.getByRole("button", { name: "钱包" }).click();
  await expect(page.getByText("12.50")).toBeVisible();

  await page.getByRole("button", { name: "充值" }).click();
  await page.getByRole("button", { name: "50", exact: true }).click();
  await page.getByRole("button", { name: "支付 ￥50" }).click();
  await answerPayApp(await openPayApp(page, "支付宝"));
  await expect(page.getByText("62.50")).toBeVisible();
});
