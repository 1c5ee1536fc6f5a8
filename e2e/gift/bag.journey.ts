/*
 * Plays three stories with gifts in the browser: giving away and wearing an avatar frame, opening
 * boxes with too few keys, and paying for a gift in a private chat. Each test sets up its people
 * and their goods through the service, then acts through the page. The messages on the screen are
 * awaited before the service is asked for bags or money, so that those numbers are read after the
 * act is done. Money counts hundredths of a yuan.
 */
import { expect, type Page } from "@playwright/test";
import { type Person, type Service, test } from "../journey";

/**
 * Turns the bag into an object from name to number, such as { 蝶恋头像框: 1 }. A thing that is not in
 * the bag reads as undefined, and of two entries with the same name the last one would win.
 */
const bagOf = async (service: Service, who: Person) =>
  Object.fromEntries((await service.call("bag", { uid: who.uid })).map(({ name, num }) => [name, num]));

const sheetOf = (page: Page) => page.getByRole("dialog").filter({ hasText: "背包" });

test("a user wears and takes off an avatar frame, and gives another one to a friend", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "安安" }), await service.person({ name: "小北" })];
  const host = await service.person({ name: "陌生人" });
  // With 小北 these two give the friend list one name under T (桃), one under X (小) and one under #
  // (a digit), the headings checked below.
  for (const name of ["桃桃乌龙", "7号"]) {
    const { uid } = await service.person({ name });
    await service.call("relation", { uid, act: "befriend", to: ann.uid });
  }
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  await service.call("put", { uid: ann.uid, cid: 61, number: 2 });
  const { rid } = await service.call("room", { owner: host.uid, seats: 8 });
  const page = await ann.open(`/room/${rid}`);
  const sheet = sheetOf(page);
  // Playwright refuses to click when several buttons match, so the last one in the page is taken.
  // The exact name keeps 赠送 from matching longer labels.
  const tap = (name: string) => sheet.getByRole("button", { name, exact: true }).last().click();

  await page.getByRole("button", { name: "送礼物" }).click();
  await sheet.getByRole("tab", { name: "背包" }).click();
  await expect(sheet).toContainText("有效期: 7 天");
  await tap("赠送");
  await page.getByRole("button", { name: "确定赠送" }).click();
  await expect(page.getByText("请选择要赠送的好友")).toBeVisible();
  await expect(page.getByRole("heading", { level: 2 })).toHaveText(["T", "X", "#"]);
  await page.getByPlaceholder("选择或输入昵称").fill("bei");
  await page.getByRole("button", { name: "小北", exact: true }).click();
  // The fault hits one request to this path, and the double click adds a second tap. Of the two
  // frames one must still be left and one must have arrived, so neither may give a frame twice.
  await service.call("fault", { path: "account/present", answer: "cut", times: 1 });
  await page.getByRole("button", { name: "确定赠送" }).dblclick();
  await expect(page.getByText("已赠送好友蝶恋头像框×️1")).toBeVisible();
  expect([await bagOf(service, ann), await bagOf(service, ben)]).toEqual([{ 蝶恋头像框: 1 }, { 蝶恋头像框: 1 }]);

  await tap("使用");
  await expect(page.getByText("蝶恋头像框已生效")).toBeVisible();
  await sheet.getByRole("button", { name: "蝶恋头像框" }).click();
  await tap("卸下");
  await expect(page.getByText("您已经卸下了蝶恋头像框")).toBeVisible();
  await tap("使用");
  await expect(page.getByText("您已经戴上了蝶恋头像框")).toBeVisible();
});

test("a user buys missing keys with a coupon, opens his boxes once, and stays in the room", { tag: "@plain" }, async ({
  service,
}) => {
  const [host, ann] = [await service.person(), await service.person({ name: "安安", money: 5000 })];
  await service.call("put", { uid: ann.uid, cid: 3, number: 3 });
  for (const cid of [6, 52]) await service.call("put", { uid: ann.uid, cid });
  const { rid } = await service.call("room", { owner: host.uid, seats: 8 });
  const page = await ann.open(`/room/${rid}`);
  const sheet = sheetOf(page);
  await page.getByRole("button", { name: "送礼物" }).click();
  await sheet.getByRole("tab", { name: "背包" }).click();
  await sheet.getByRole("button", { name: "3连开" }).dblclick();
  // Three boxes need three keys and she has one, so two are bought. The 37.00 yuan are 3700 of her
  // 5000, which leaves the 1300 checked at the end.
  await expect(page.getByText("购买2把银钥匙才能开启,确定要购买? 共37.00元")).toBeVisible();
  await page.getByRole("button", { name: "确定" }).click();
  await expect(sheet).toBeHidden();
  await expect(page.getByText("安安 开出了").first()).toBeVisible();
  // What remains in `won` is the rest of the bag. Its sum of 3 is one prize for each box, so the
  // double click opened them once.
  const { 银箱子, 银钥匙, ...won } = await bagOf(service, ann);
  expect([银箱子, 银钥匙, Object.values(won).reduce((sum, num) => sum + num, 0)]).toEqual([undefined, undefined, 3]);
  expect((await service.call("people", {})).find(({ uid }) => uid === ann.uid)?.money).toBe(1300);
});

test("a gift in a chat is paid with a coupon, and appears once on both sides", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "安安", money: 300 }), await service.person({ name: "小北" })];
  await service.call("put", { uid: ann.uid, cid: 51 });
  const page = await ann.open(`/userChat/private/${ben.uid}/x`);
  const other = await ben.open(`/userChat/private/${ann.uid}/x`);
  await page.getByRole("button", { name: "礼物" }).click();
  const sheet = sheetOf(page);
  await sheet.getByRole("button", { name: /奶茶.*元/ }).click();
  // The coupon lowers the price from 6 yuan to 1. She pays 100 of her 300, which leaves 200.
  await expect(sheet).toContainText("1.0元6元");
  await sheet.getByRole("button", { name: "赠送" }).first().click();
  await expect(page.getByText("优惠券已抵扣")).toBeVisible();
  await page.getByRole("button", { name: "支付¥1.00元" }).click();
  await expect(page.getByText("已打赏成功")).toBeVisible();
  await expect(sheet).toBeHidden();
  for (const one of [page, other]) await expect(one.getByRole("article").filter({ hasText: "奶茶" })).toHaveCount(1);
  const people = await service.call("people", {});
  expect([ann, ben].map(({ uid }) => people.find((one) => one.uid === uid)).map((one) => [one?.money, one?.charm])).toEqual([[200, 0], [0, 50]]); // biome-ignore format: a row each
});
