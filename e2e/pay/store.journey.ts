/*
 * Buys coins on the recharge page in its iOS form and compares the page with the balance that the
 * service holds. `buy` taps the pay button and answers the store's dialog, while `tapPay` leaves
 * the answer to the store. Faults on the crediting request leave a purchase paid but not credited,
 * and the tests then follow it through a change of user, a reload or a further purchase.
 */
import type { Page } from "@playwright/test";
import { expect, test } from "../journey";

/** Starts a purchase. The store of a phone app then answers by itself. */
const tapPay = (page: Page) => page.getByRole("button", { name: "支付 ￥1", exact: true }).click();
/**
 * The double click tries a hasty second tap, too: one confirmed purchase must still bring just 70.
 */
const buy = async (page: Page, answer: "确认付款" | "取消" = "确认付款") => {
  await tapPay(page);
  await page.frameLocator("dialog iframe").getByRole("button", { name: answer }).dblclick();
};

test("coins from the phone's store are credited once, even if the service learns of them later", { tag: "@plain" }, async ({
  service,
}) => {
  const me = await service.person({ name: "阿柚" });
  // Without an argument this reads the balance of `me`, which lets `expect.poll(balance)` below
  // pass it on as it is.
  const balance = async ({ uid } = me) => (await service.call("people", {})).find((one) => one.uid === uid)?.money;
  const page = await me.open("/recharge?platform=ios");
  const title = page.getByRole("heading", { name: "余额充值" });

  await service.call("storeFailure", { code: "E_SERVICE_ERROR" });
  await buy(page);
  await expect(page.getByText("您的设备未被允许购买")).toBeVisible();
  await expect.poll(async () => (await service.call("storeReports", undefined)).at(-1)?.code).toBe("E_SERVICE_ERROR");
  await buy(page, "取消");
  expect(await balance()).toBe(0);
  // The wait has to begin before the purchase, or the request could be over by then. Its body may
  // hold nothing but `data`.
  const credited = page.waitForRequest(/pay\/iap/);
  await buy(page);
  expect(Object.fromEntries(new URLSearchParams((await credited).postData() ?? ""))).toEqual({ data: expect.any(String) });
  await expect(title).toBeHidden();
  expect(await balance()).toBe(70);

  await page.goto(`${service.address}/recharge?platform=ios`);
  // The store has taken the payment, but the one failed answer keeps the coins from being
  // credited, so the balance stays at 70.
  await service.call("fault", { path: "pay./pay/iap", answer: 500, times: 1 });
  await buy(page);
  await expect(page.getByText("支付可能会有延迟")).toBeVisible();
  expect(await balance()).toBe(70);

  // Another user of this phone gets none of these coins, and can buy some himself.
  const other = await service.person({ name: "小北" });
  // Signs another user in on the same browser page, so the phone and its store stay the same while
  // the user changes.
  const openAs = async (uid: number, path = "statement") =>
    page.goto(`${service.address}/${path}?platform=ios&as=${await service.call("ticket", { uid })}`);
  await openAs(other.uid, "recharge");
  await buy(page);
  // 70 is his own purchase. 140 would mean that he also got the one still waiting for the first
  // user.
  await expect.poll(() => balance(other)).toBe(70);
  await openAs(other.uid);
  await expect(page.getByText("+0.70")).toHaveCount(1);
  await expect(page.getByRole("button", { name: "恢复购买" })).toBeHidden();
  expect(await balance()).toBe(70);

  await openAs(me.uid);
  // Her waiting purchase is credited once she is back: 70 + 70 = 140. The reload below gives it a
  // chance to be credited again, which must not happen.
  await expect.poll(balance).toBe(140);
  await page.reload();
  await expect(page.getByText("+0.70")).toHaveCount(2);
  await expect(page.getByRole("button", { name: "恢复购买" })).toBeHidden();
  expect(await balance()).toBe(140);
});

test("an earlier purchase in the phone's store does not count as the present one", { tag: ["@plain", "@iphone"] }, async ({
  service,
  native,
}) => {
  const pay = native ? tapPay : buy;
  const me = await service.person({ name: "阿柚" });
  const page = await me.open("/recharge?platform=ios");
  await service.call("storeFailure", { code: "E_USER_ERROR" });
  await pay(page);
  await expect(page.getByText("支付失败，请确认密码是否正确")).toBeVisible();
  await service.call("fault", { path: "pay./pay/iap", answer: 500, times: 1 });
  await pay(page);
  await expect(page.getByText("支付可能会有延迟")).toBeVisible();
  // Asks for a different amount while the ￥1 purchase is still waiting. What arrives is the
  // earlier purchase, so the balance ends at 70.
  await page.getByRole("button", { name: "8", exact: true }).click();
  await page.getByRole("button", { name: "支付 ￥12" }).click();
  await expect(page.getByText("上次购买的已到账，这次没有扣款")).toBeVisible();
  // A completed purchase closes this page, as the test above shows. It has to stay open here,
  // because the present purchase was not made.
  await expect(page.getByRole("heading", { name: "余额充值" })).toBeVisible();
  expect((await service.call("people", {})).find(({ uid }) => uid === me.uid)?.money).toBe(70);
});
