import type { Page } from "@playwright/test";
import { expect, type Person, type Service, test } from "../journey";
import { answerPayApp, openPayApp } from "./payApp";

const tap = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).last().click();
const moneyOf = async (service: Service, { uid }: Person) =>
  (await service.call("people", {})).find((one) => one.uid === uid)?.money;

/** Creates a buyer with a balance, and a receiver. Payments with a payment app do not use the balance. */
async function couple(service: Service) {
  const [ann, ben] = [await service.person({ money: 20_000 }), await service.person()];
  return { ann, ben, page: await ann.open("/?gallery") };
}

async function fillEnvelope(page: Page, uid: number) {
  const to = { type: "private" as const, targetId: uid };
  await page.evaluate((to) => void gallery.getManager("chat").openPackageScreen(to), to);
  await tap(page, "66");
  await tap(page, "塞钱进红包");
}

/** Begins a payment with an app, which stays open when the buyer leaves our page. */
async function beginOutside(page: Page) {
  const app = await openPayApp(page, "支付宝");
  await app.getByRole("button", { name: "确认付款" }).waitFor();
  return app;
}

const reopen = async (page: Page, service: Service) => {
  await page.goto(`${service.address}/?gallery`);
  await page.waitForFunction(() => "gallery" in globalThis);
};

test("a red envelope that a late payment with an app has paid for is not paid from the balance, too", { tag: "@plain" }, async ({
  service,
  plain,
}) => {
  const { ann, ben, page } = await couple(service);
  await fillEnvelope(page, ben.uid);
  const app = await beginOutside(page);
  const checked = plain ? undefined : page.waitForResponse(/pay\/return/);
  await reopen(page, service); // as if the phone had closed the page in the background
  await checked;
  await answerPayApp(app);
  await fillEnvelope(page, ben.uid);
  if (!plain) await tap(page, "账户余额");
  await expect(page.getByText(/^刚才那.+成功/)).toBeVisible();
  await tap(page, "不用了");
  await expect(page.getByText("已打赏成功")).toBeVisible();
  expect(await moneyOf(service, ann)).toBe(20_000);
});

test("a user who twice begins to pay for a room's gift with an app can pay only the second time, though seats have changed", {
  tag: "@plain",
}, async ({ service, plain }) => {
  const [host, ben, ann] = [await service.person(), await service.person(), await service.person()];
  const { rid } = await service.call("room", { owner: host.uid, seats: 8, package: 1 });
  await service.call("member", { rid, uid: ben.uid, act: "enter" });
  await service.call("member", { rid, uid: ben.uid, act: "sit", position: 2 });
  const page = await ann.open(`/room/${rid}`);
  await tap(page, "送礼物");
  await tap(page, /^赠送 2/);
  const first = await beginOutside(page);
  await page.reload();
  await service.call("member", { rid, uid: ben.uid, act: "stand" });
  await tap(page, "送礼物");
  await tap(page, /^赠送 1/);
  if (plain) {
    await expect(page.getByText("可能会重复支付")).toBeVisible();
    return;
  }
  const second = await beginOutside(page);
  for (const app of [first, second]) await answerPayApp(app);
  await expect(page.getByText("已打赏成功")).toBeVisible();
  const people = await service.call("people", {});
  expect([host, ben].map(({ uid }) => people.find((one) => one.uid === uid)?.charm)).toEqual([50, 0]);
});
