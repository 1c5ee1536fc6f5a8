import { expect, test } from "../journey";

test("two people in a room: seats, lines and leaving reach the other one", async ({ service }) => {
  const [ann, ben] = await Promise.all([service.person({ name: "阿柚" }), service.person({ name: "北岛" })]);
  const { rid } = await service.call("room", { owner: ann.uid, name: "深夜食堂" });
  const [annPage, benPage] = await Promise.all([ann.open(`/room/${rid}`), ben.open(`/room/${rid}`)]);
  await expect(annPage.getByLabel("2人在线")).toBeVisible({ timeout: 15_000 });

  await benPage.getByRole("button", { name: "3号麦" }).click();
  await expect(annPage.getByRole("button", { name: "3号麦" })).toContainText("北岛");

  // his telephone's microphone hears a tone, so his seat shows that he speaks
  await expect(annPage.locator("[data-speaks=true]")).toContainText("北岛", { timeout: 15_000 });

  await annPage.getByRole("button", { name: "发言" }).click();
  await annPage.getByPlaceholder("说点什么…").fill("欢迎欢迎");
  await annPage.keyboard.press("Enter");
  await expect(benPage.getByRole("log")).toContainText("阿柚：欢迎欢迎");
  await annPage.screenshot({ path: "test-results/room.png" });

  await benPage.getByRole("button", { name: "返回" }).click();
  await benPage.getByRole("button", { name: "离开房间" }).click();
  await expect(annPage.getByLabel("1人在线")).toBeVisible();
  await expect(annPage.getByRole("button", { name: "3号麦" })).not.toContainText("北岛");
  expect((await service.call("roomNow", { rid })).visitors).toEqual([ann.uid]);
});
