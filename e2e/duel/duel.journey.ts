import { expect, type Person } from "../journey";
import { test } from "../link/harness";
import type { Phone } from "../link/phone";
import { gameFrame, openLobby, playFiveInARow, putStone, reloadDuringGame, tap } from "./playing";

declare const phone: Phone;

test.setTimeout(180_000); // two phones, two voices and a whole game

test("two friends meet by an invitation, hear each other, play a whole game and play again", async ({ service, script }) => {
  const [ann, ben] = [await service.person({ name: "阿柚", money: 1000 }), await service.person({ name: "北岛" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const { rid } = await service.call("room", { owner: ann.uid }); // the room's small window must not cover a button
  const inChat = async (one: Person, other: Person, pitch: number, path = "/") => {
    const page = await one.open(`${path}?gallery`, { serviceWorkers: "allow" });
    const chat = { type: "private", targetId: other.uid, title: other.account.name } as const;
    await page.evaluate((chat) => void gallery.getManager("chat").openUserChatScreen(chat), chat);
    await page.addScriptTag({ content: script });
    await page.evaluate((pitch) => phone.setMicrophone(pitch), pitch);
    return page;
  };
  const [annPage, benPage] = await Promise.all([inChat(ann, ben, 440, `/room/${rid}`), inChat(ben, ann, 1200)]);
  await tap(annPage, "游戏");
  await tap(annPage, "五子棋");
  await tap(benPage, "接受");
  for (const page of [annPage, benPage]) await expect(page.getByRole("heading", { name: "五子棋" })).toBeVisible();
  const hearEachOther = async (isSo = true) => {
    for (const [page, pitch] of [[benPage, 440], [annPage, 1200]] as const) // biome-ignore format: one line
      await expect.poll(() => page.evaluate((pitch) => phone.hears(pitch), pitch)).toBe(isSo);
  };
  await hearEachOther();

  await tap(benPage, "开始");
  await expect(annPage.getByText("对方已开始...")).toBeVisible();
  await tap(annPage, "开始");
  await annPage.getByRole("button", { name: /^赠送/ }).click();
  await expect(gameFrame(annPage).getByRole("status")).toHaveText("轮到你了");
  await annPage.context().addInitScript({ content: `${script}\nphone.setMicrophone(440);` });
  await reloadDuringGame(service, annPage);
  await hearEachOther(); // the reload also reopens her room, whose voice must wait for the end of the game
  await playFiveInARow(annPage, benPage);

  // If both want another game, the second request accepts the first.
  await tap(annPage, "再来一局");
  await expect(annPage.getByText("邀请已发送， 请等待")).toBeVisible();
  await tap(benPage, "再来一局");
  await tap(benPage, "开始");
  await expect(annPage.getByText("对方已开始...")).toBeVisible();
  await tap(annPage, "关闭");
  await expect(benPage.getByText("对方放弃了本次游戏")).toBeVisible();
  for (const page of [annPage, benPage]) await expect(page.getByText("已接受")).toHaveCount(3);
  await hearEachOther(false);
});

test("a simulated player joins, starts and thinks before he moves, and the user can leave the game", async ({ service }) => {
  const ann = await service.person({ name: "阿柚" });
  const page = await ann.open("/", { serviceWorkers: "allow" });
  await openLobby(service, page, [110000007, ann.uid]);
  const live = () => service.call("live", { ms: 2000 });
  const begin = page.getByRole("button", { name: "开始" });
  await expect(async () => {
    await live();
    await expect(begin).toBeVisible({ timeout: 500 });
  }).toPass();
  await begin.click();
  await expect(async () => {
    await live();
    await expect(gameFrame(page).getByRole("status")).toHaveText("轮到你了", { timeout: 500 });
  }).toPass();
  await expect(gameFrame(page).locator(".stones > g")).toHaveCount(1);
  await putStone(page, 0, 0);
  await expect(gameFrame(page).locator(".stones > g")).toHaveCount(2);
  await expect(async () => {
    await live();
    await expect(gameFrame(page).locator(".stones > g")).toHaveCount(3, { timeout: 500 });
  }).toPass();
  await tap(page, "关闭");
  await expect(page.locator("iframe")).toHaveCount(0);
});

test("two phones in one browser start one game after the other, and each keeps its own player", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛" })];
  const first = await ann.open("/", { serviceWorkers: "allow" });
  const second = await first.context().newPage();
  await second.goto(`${service.address}/?device=2&as=${await service.call("ticket", { uid: ben.uid })}`);
  for (const { uid } of [ann, ben]) await expect.poll(() => service.call("isWired", { uid })).toBe(true);
  const expectOwnPlayers = async () => {
    // on a busy machine the time for the first move may be over
    await expect(gameFrame(first).getByRole("status")).toHaveText(/轮到你了|你输了/);
    await expect(gameFrame(second).getByRole("status")).toHaveText(/对方思考中|你赢了/);
  };
  for (const _ of "12") {
    await service.call("duel", { gid: "4", uids: [ann.uid, ben.uid], timeout: 600 });
    await tap(second, "开始");
    await service.call("duelist", { uid: ann.uid }); // begins without the gift that she would pay
    await expectOwnPlayers();
    // a reload would show the other player, if his phone had replaced the start page
    for (const page of [first, second]) await page.frames()[1]?.evaluate(() => location.reload());
    await expectOwnPlayers();
    for (const page of [first, second]) await tap(page, "关闭");
    for (const page of [first, second]) await expect(page.locator("iframe")).toHaveCount(0);
  }
});
