import type { Page } from "@playwright/test";
import type { WolfPhase, WolfRole } from "../../wire/wolf";
import { setAway } from "../away";
import { expect, type Service, test } from "../journey";

const cast: WolfRole[] = ["wolf", "wolf", "wolf", "seer", "witch", "hunter", "popular", "popular", "popular"];

/** Nine players, of whom the first two have phones. */
async function table(service: Service) {
  const names = ["阿柚", "阿哲", "北岛", "桃桃", "小满", "木木", "糯米", "阿树", "南风"];
  const people = await Promise.all(names.map((name) => service.person({ name, money: 1000 })));
  const [host, mate] = people as [(typeof people)[0], (typeof people)[0]];
  const { rid } = await service.call("room", { owner: host.uid, type: "wolf", background: "wolf" });
  const page = await host.open(`/room/${rid}`);
  await page.getByRole("button", { name: "参加" }).click();
  await page.getByRole("button", { name: "猎人模式" }).click();
  for (const { uid } of people.slice(1)) {
    await service.call("member", { rid, uid, act: "enter" });
    await service.call("member", { rid, uid, act: "sit" });
  }
  const other = await mate.open(`/room/${rid}`);
  await expect(other.getByRole("button", { name: "9号麦" })).toContainText("南风");
  const uid = (seat: number) => people[seat]?.uid ?? 0;
  /** Moves the clock to this phase, and then gives a minute more to act in, because a busy machine is slow. */
  const until = async (phase: WolfPhase) => {
    const now = () => service.call("wolf", { rid });
    for (let game = await now(); game.phase !== phase; game = await now()) {
      const end = game.until;
      await service.call("clock", { shift: 110_000 }); // ends one phase, however long
      await expect.poll(async () => (await now()).until).not.toBe(end); // the phase's timer fires a little later
    }
    await service.call("clock", { shift: -60_000 });
  };
  return { rid, page, other, uid, until };
}

const choose = (page: Page, name: string) => page.getByRole("dialog").getByRole("button", { name }).click();

test("two wolves hunt at night and the village votes by day, and a reload in between loses nothing", {
  tag: "@plain",
}, async ({ service, plain }) => {
  const { rid, page, other, uid, until } = await table(service);
  const counter = (await service.call("clock", {})) / 1000 + 60;
  await service.call("happen", { rid, told: { op: "sync", uid: [] }, seats: [{ counter }] });
  await expect(other.getByRole("button", { name: "1号麦" })).toContainText(/\ds/); // a seat can show a timer even before the game
  await page.getByRole("button", { name: "开始", exact: true }).click();
  await until("getRole");
  await choose(page, "狼人");
  await choose(page, "确定");
  await expect.poll(async () => (await service.call("wolf", { rid })).bids.length).toBe(1);
  await until("publishRole");
  await expect(page.getByRole("dialog")).toContainText(/恭喜您抢到身份！.*狼人.*杀掉所有神职或平民/);
  await service.call("wolf", { rid, roles: cast });

  await until("nightAction");
  await choose(page, "糯米");
  const prey = other.getByRole("dialog").getByRole("button", { name: "糯米" });
  await expect(prey).toHaveText("17糯米");
  await prey.click();
  await expect(page.getByRole("dialog").getByRole("button", { name: "糯米" })).toHaveText("127糯米");
  if (!plain) {
    await page.reload(); // a plain service does not send the night's state again
    await expect(page.getByRole("dialog").getByRole("button", { name: "糯米" })).toHaveText("127糯米");
  }

  await service.call("wolf", { rid, uid: uid(2), act: "kill", position: 6 });
  await service.call("wolf", { rid, uid: uid(3), act: "see", position: 0 });
  await until("nightAntidote");
  await expect(page.getByRole("dialog")).toHaveCount(0);
  await page.getByRole("button", { name: "送礼物" }).click({ force: true });
  await expect(page.getByText("现在不能发言，也不能送礼物")).toBeVisible();

  await until("daytimePublishDead");
  await expect(page.getByRole("dialog")).toContainText("死亡的是7号玩家");
  await until("daytimeDesc");
  for (;;) {
    const { current } = await service.call("wolf", { rid });
    if (!current) break;
    await service.call("wolf", { rid, uid: uid(current), act: "pass" });
  }
  await page.reload();
  await page.getByRole("button", { name: "开麦" }).click(); // after the reload the speaker's turn goes on
  await page.getByRole("button", { name: "闭麦" }).click();
  await expect(page.getByText("发言阶段不允许闭麦,可以过麦")).toBeVisible();
  await page.getByRole("button", { name: "过麦" }).click();
  await other.getByRole("button", { name: "自爆" }).click();
  await expect(page.getByRole("dialog")).toContainText("2号玩家选择自爆");

  await until("daytimeVote");
  if (!plain) await service.call("fault", { path: "roomwolf/vote", answer: 500, times: 2 });
  await choose(page, "桃桃");
  await choose(page, "确定");
  await expect.poll(async () => (await service.call("wolf", { rid })).votes.length).toBe(1);
  for (const voter of [2, 4, 5]) await service.call("wolf", { rid, uid: uid(voter), act: "vote", position: 0 });
  await until("daytimeVoteResult");
  await expect(page.getByRole("dialog")).toContainText("4桃桃1阿柚1阿柚3北岛5小满6木木弃票4桃桃8阿树9南风1号玩家出局");
  await until("night");
  await expect(page.getByText(/投票结果：411356弃票4891号玩家出局/)).toBeAttached();
  await expect(page.getByRole("button", { name: "1号麦" })).toContainText("死亡");

  const begin = async () => {
    await page.getByRole("button", { name: "开始", exact: true }).click();
    await until("getRole");
    await expect(other.getByRole("dialog")).toContainText("抢身份");
  };
  const breakOff = async () => {
    await page.getByRole("button", { name: "结束", exact: true }).click();
    await choose(page, "确定");
    await expect(other.getByRole("log")).toContainText("1号麦结束了游戏");
  };
  await choose(page, "天黑请闭眼");
  await breakOff();
  await expect(page.getByRole("button", { name: "1号麦" })).not.toContainText("死亡");
  await begin();
  await choose(page, "确定");
  await breakOff();
  await expect(other.getByRole("dialog")).toHaveCount(0);

  await begin();
  await until("publishRole");
  await service.call("wolf", { rid, roles: ["seer", "wolf", ...cast.slice(4), "wolf", "wolf"] });
  await until("nightAction");
  await choose(page, "阿哲");
  await choose(page, "确定");
  await expect(page.getByRole("dialog")).toContainText("2号玩家的身份是狼人");
});

test("a wolf's microphone closes after the night, and opens for his turn only once he looks at the app", async ({ service }) => {
  const { rid, page, other, uid, until } = await table(service);
  await page.getByRole("button", { name: "开始", exact: true }).click();
  await until("publishRole");
  await service.call("wolf", { rid, roles: ["wolf", ...cast.slice(2), "wolf"] });
  const speaker = other.locator("[data-speaks=true]").filter({ hasText: "阿柚" });
  await until("nightAction");
  await expect(page.getByRole("dialog").getByRole("button", { name: "闭麦" })).toBeVisible();
  await until("daytimePublishDead");
  await expect(page.getByRole("button", { name: "开麦" })).toBeAttached();
  await other.waitForTimeout(2000);
  await expect(speaker).toHaveCount(0);
  await setAway(page, true);
  await until("daytimeDesc");
  for (let turns = 0; turns < 9; turns++) {
    const { current } = await service.call("wolf", { rid });
    if (!current) break;
    await service.call("wolf", { rid, uid: uid(current), act: "pass" });
  }
  await other.waitForTimeout(3000);
  await expect(speaker).toHaveCount(0);
  await setAway(page, false);
  await expect(page.getByText("轮到你发言")).toBeVisible();
  await expect(speaker).toBeVisible();
  await expect(page.getByText("大家能听到你说话")).toHaveCount(0);
});
