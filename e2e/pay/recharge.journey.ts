import type { Page } from "@playwright/test";
import { expect, test } from "../journey";
import { answerPayApp, openPayApp, returnFromPayApp } from "./payApp";

async function choose(page: Page, amount = "50") {
  await page.getByRole("button", { name: amount, exact: true }).click();
  await page.getByRole("button", { name: `支付 ￥${amount}` }).click();
}

const recharge = async (page: Page, way = "支付宝") => {
  await choose(page);
  const app = await openPayApp(page, way);
  await app.getByRole("button", { name: "确认付款" }).waitFor();
  return app;
};

test("a user buys coins through a payment app once, and pays nothing if he cancels", { tag: "@plain" }, async ({ service }) => {
  const me = await service.person({ name: "阿柚" });
  const page = await me.open("/recharge");
  const balance = async () => (await service.call("people", {})).find(({ uid }) => uid === me.uid)?.money;

  await answerPayApp(await recharge(page), "取消");
  await expect(page.getByText("支付已取消")).toBeVisible();
  expect(await balance()).toBe(0);

  // The user returns to our page before he has paid.
  const app = await recharge(page, "微信");
  await returnFromPayApp(page);
  await expect(page.getByText("支付可能会有延迟")).toBeVisible();
  await answerPayApp(app);
  await expect(page.getByRole("heading", { name: "余额充值" })).toBeHidden();
  expect(await balance()).toBe(5000);
});

test("a user whose browser blocks the payment app's window opens it with another tap", { tag: "@plain" }, async ({ service }) => {
  const page = await (await service.person()).open("/recharge");
  await page.evaluate(() => {
    const { open } = window;
    window.open = () => {
      window.open = open;
      return null;
    };
  });
  await choose(page);
  await page.getByRole("button", { name: "支付宝" }).click();
  await expect(page.getByText("支付失败，请重试")).toBeVisible();
  await answerPayApp(await openPayApp(page, "再试一次"));
  await expect(page.getByRole("heading", { name: "余额充值" })).toBeHidden();
});

test("a user whose phone drops the page while he pays reads that he has paid, and pays nothing twice", { tag: "@plain" }, async ({
  service,
  plain,
}) => {
  const me = await service.person();
  const page = await me.open("/recharge");
  const balance = async () => (await service.call("people", {})).find(({ uid }) => uid === me.uid)?.money;
  const first = await recharge(page);
  await page.goto("about:blank");
  await answerPayApp(first);
  await page.goto(`${service.address}/recharge`);
  if (plain) {
    await choose(page); // a plain service does not tell the page that the payment succeeded
    await expect(page.getByText("刚才那次支付已经成功")).toBeVisible();
    await page.getByRole("button", { name: "不用了" }).click();
    await expect(page.getByRole("heading", { name: "余额充值" })).toBeHidden();
    return expect(await balance()).toBe(5000);
  }
  await expect(page.getByText("上次的支付已成功")).toBeVisible();

  const second = await recharge(page);
  const checked = page.waitForResponse(/pay\/return/);
  await page.reload();
  await checked;
  await answerPayApp(second);
  await choose(page);
  await page.getByRole("button", { name: "支付宝" }).click();
  await expect(page.getByText("要再支付一次50.00元吗？")).toBeVisible();
  await page.getByRole("button", { name: "不用了" }).click();
  await expect(page.getByRole("heading", { name: "余额充值" })).toBeHidden();
  expect(await balance()).toBe(10_000);
});
