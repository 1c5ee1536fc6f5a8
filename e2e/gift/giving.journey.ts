/*
 * Follows one gift from the choice of receivers to its effects: the giver's money, the receivers'
 * charm, the log and animation on the host's page, and the amount at a seat. The service seats the
 * people and supplies the numbers, while the giver acts through her page. The second half gives a
 * gift that is covered by goods put into her bag, and then tries it again without them.
 */
import { expect, test } from "../journey";

test("a user gives a gift to the people whom he has chosen, pays once, and everybody in the room sees it", {
  tag: ["@plain", "@native"],
}, async ({ service }) => {
  const host = await service.person({ name: "阿柚" });
  const ben = await service.person({ name: "小北" });
  const ann = await service.person({ name: "安安", money: 1300 });
  const { rid } = await service.call("room", { owner: host.uid, seats: 8, package: 1 });
  await service.call("member", { rid, uid: ben.uid, act: "enter" });
  await service.call("member", { rid, uid: ben.uid, act: "sit", position: 2 });
  const guest = await service.person({ name: "过客" });
  await service.call("member", { rid, uid: guest.uid, act: "enter" });
  await service.call("member", { rid, uid: guest.uid, act: "sit", position: 3 });
  const [page, hostPage] = [await ann.open(`/room/${rid}`), await host.open(`/room/${rid}`)];
  const sheet = page.getByRole("dialog").filter({ hasText: "背包" });
  // Looks each person up by uid, so the rows come as ann, ben, host, whatever order the service
  // lists people in.
  const money = async () => {
    const people = await service.call("people", {});
    return [ann, ben, host].map(({ uid }) => people.find((one) => one.uid === uid)).map((one) => [one?.money, one?.charm]);
  };
  const give = () => sheet.getByRole("button", { name: "赠送" });

  await page.getByRole("button", { name: "送礼物" }).click();
  await expect(sheet).toContainText("13.00");
  // On a very small screen the whole button must still be visible, which is what a ratio of 1 asks
  // for.
  await page.setViewportSize({ width: 320, height: 460 });
  await expect(give()).toBeInViewport({ ratio: 1 });
  await page.setViewportSize({ width: 390, height: 844 });
  await expect(sheet.getByRole("button", { name: "过客" })).toBeVisible();
  await service.call("member", { rid, uid: guest.uid, act: "leave" });
  await expect(sheet.getByRole("button", { name: "过客" })).toBeHidden();
  await sheet.getByRole("button", { name: "掌声" }).click();
  await sheet.getByRole("button", { name: "x1" }).click();
  await page.getByRole("button", { name: "3个" }).click();
  // Both receivers are chosen from the start, so these taps remove them and the gift is refused.
  // The next two taps choose them again.
  await sheet.getByRole("button", { name: "阿柚" }).click();
  await sheet.getByRole("button", { name: "小北" }).click();
  await give().click();
  await expect(page.getByText("请至少选择一个赠送对象")).toBeVisible();
  await sheet.getByRole("button", { name: "小北" }).click();
  await sheet.getByRole("button", { name: "阿柚" }).click();
  await give().dblclick();
  await expect(page.getByText("已打赏成功")).toBeVisible();
  await expect(sheet).toBeHidden();
  await expect(hostPage.getByRole("log").getByText("安安 打赏")).toContainText("阿柚、小北");
  await expect(hostPage.getByText("x3", { exact: true })).toHaveCount(2); // one flies to each receiver
  await expect(hostPage.getByText("x3", { exact: true })).toHaveCount(0);
  // Three pieces for two people cost 1200 of the 1300, or 200 for one piece, so the double click
  // paid once. The 600 at ben's seat are his three pieces.
  expect(await money()).toEqual([[100, 0], [0, 300], [0, 300]]); // biome-ignore format: a row each
  const { seats } = await service.call("roomNow", { rid });
  expect(seats.find(({ uid }) => uid === ben.uid)?.package).toBe(600);

  await service.call("put", { uid: ann.uid, cid: 1011, number: 2 });
  await page.getByRole("button", { name: "送礼物" }).click();
  await sheet.getByRole("button", { name: /皇冠.*元/ }).click();
  await expect(sheet).toContainText("0.00元188元");
  await give().click();
  await expect(sheet).toBeHidden();
  // Her 100 are 1.00 yuan, far less than the crown's price. They stay untouched here, and the next
  // crown, with nothing left to cover it, leads to the choice of a payment method.
  expect((await money())[0]).toEqual([100, 0]);

  await page.getByRole("button", { name: "送礼物" }).click();
  await sheet.getByRole("button", { name: /皇冠.*元/ }).click();
  await give().click();
  await expect(page.getByText("选择支付方式")).toBeVisible();
});
