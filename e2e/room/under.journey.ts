import type { Page } from "@playwright/test";
import { expect, type Service, test } from "../journey";

/** Four players of a game. The first has a phone, and the first seat. */
async function table(service: Service, query = "") {
  const host = await service.person({ name: "阿柚" });
  const others = await Promise.all(["阿哲", "北岛", "桃桃"].map((name) => service.person({ name })));
  const { rid } = await service.call("room", { owner: host.uid, type: "under", background: "under" });
  const page = await host.open(`/room/${rid}${query}`);
  await page.getByRole("button", { name: "参加" }).click();
  await expect(page.getByRole("button", { name: "1号麦" })).toContainText("阿柚");
  for (const { uid } of others) {
    await service.call("member", { rid, uid, act: "enter" });
    await service.call("member", { rid, uid, act: "sit" });
  }
  await expect(page.getByRole("button", { name: "4号麦" })).toContainText("桃桃");
  const uids = [host, ...others].map(({ uid }) => uid);
  /** Lets players without a phone pass, until it is the host's turn or all have had theirs. */
  const describe = async () => {
    for (;;) {
      const { phase, current } = await service.call("under", { rid });
      if (phase !== "desc" || current === 0) return;
      await service.call("under", { rid, uid: uids[current] ?? 0, act: "pass" });
    }
  };
  return { rid, page, uids, describe };
}

const paper = (page: Page) => page.getByRole("region", { name: "你的词" });

test("a player gets his word, describes it and votes until the game ends, and a reload in between loses nothing", {
  tag: "@plain",
}, async ({ service, plain }) => {
  const { rid, page, uids, describe } = await table(service);
  await page.getByRole("button", { name: "开始", exact: true }).click();
  await expect(page.getByText("游戏开始！本场1个卧底，3个平民")).toBeVisible();
  const { words, unders, players } = await service.call("under", { rid });
  expect(players.slice(0, 4)).toEqual(uids);
  const [under = 0] = unders;
  await expect(paper(page)).toHaveText(under ? words.populace : words.under);

  await service.call("clock", { shift: 2100 });
  await service.call("clock", { shift: 3100 });
  await describe();
  await page.reload();
  await expect(paper(page)).toHaveText(under ? words.populace : words.under);
  await page.getByRole("button", { name: "过麦" }).click();
  await describe();

  const second = page.getByRole("button", { name: "2号麦" });
  if (!plain) await service.call("fault", { path: "roomunder/setVote", answer: "cut", times: 1 });
  await second.click();
  await expect(page.getByText("投票完成")).toBeVisible();
  await expect(second).toContainText("投票中1");
  await expect(second).toHaveAccessibleName("2号麦 阿哲 投票中 1号投给了他");
  for (const [position, target] of [
    [1, 0],
    [2, 1],
    [3, 1],
  ] as const)
    await service.call("under", { rid, uid: uids[position] ?? 0, act: "vote", position: target });
  await service.call("clock", { shift: 1100 });
  const result = under === 1 ? /胜利平民词：.*失败卧底词：.*2号玩家/ : "2号玩家平民";
  await expect(page.getByRole("dialog", { name: under === 1 ? "平民胜利" : "2号玩家出局" })).toContainText(result);
  await expect(page.getByText(/你投了 2号\n投票结果如下：\n3、4号 投给了 2号\n2号 投给了 1号/)).toBeVisible();
});

test("a player who leaves his game is shown as offline, on his card, too", async ({ service }) => {
  const { rid, page, uids, describe } = await table(service);
  await page.getByRole("button", { name: "开始", exact: true }).click();
  await expect(paper(page)).toBeVisible();
  await service.call("clock", { shift: 2100 });
  await service.call("clock", { shift: 3100 });
  await service.call("clock", { shift: -60_000 }); // gives a busy machine more time for the turn
  await describe();
  await expect(page.getByRole("button", { name: "过麦" })).toBeVisible();
  await service.call("member", { rid, uid: uids[2] ?? 0, act: "leave" });
  const seat = page.getByRole("button", { name: "3号麦 北岛 离线" });
  await expect(seat).toContainText("离线");
  await seat.click();
  await page.getByRole("button", { name: "打赏" }).click();
  await expect(page.getByText("该用户不在线")).toBeVisible();
});

test("a player is asked before he leaves his game for another room", async ({ service }) => {
  const { rid, page, uids } = await table(service, "?gallery");
  const other = await service.call("room", { owner: uids[1] ?? 0, name: "码头" });
  const isHere = async () => (await service.call("roomNow", { rid })).visitors.includes(uids[0] ?? 0);
  const goAway = () => page.evaluate((to) => void gallery.getManager("room").openChatRoomScreenShow(to), other.rid);
  await page.getByRole("button", { name: "开始", exact: true }).click();
  await expect(paper(page)).toBeVisible();

  await goAway();
  await page.getByRole("dialog").getByRole("button", { name: "取消" }).click();
  await expect(page.getByRole("dialog")).toHaveCount(0);
  await expect(paper(page)).toBeVisible();
  expect(await isHere()).toBe(true);

  await goAway();
  await page.getByRole("dialog").getByRole("button", { name: "确定" }).click();
  await expect(page.getByRole("heading", { name: "码头" })).toBeVisible();
  await expect.poll(isHere).toBe(false);
});
