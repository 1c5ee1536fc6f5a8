import { expect, test } from "../journey";

test("a user enters his id for the room's game, and others find it at his seat", async ({ service }) => {
  const guest = await service.person();
  const { rid } = await service.call("room", { owner: guest.uid, type: "king" });
  const page = await guest.open(`/room/${rid}`);
  await expect(page.getByRole("log")).toContainText("欢迎");
  await service.call("member", { uid: guest.uid, rid, act: "sit", position: 1 });
  const choose = async () => {
    await page.getByText("修改我的游戏ID").tap();
    await expect(page.getByRole("heading", { name: "修改王者荣耀游戏ID" })).toBeVisible();
  };
  await choose();
  await page.getByRole("button", { name: "区服" }).tap();
  await page.getByRole("dialog").getByText("微信区").tap();
  await page.getByRole("button", { name: "ID", exact: true }).tap();
  await page.getByRole("textbox").fill("峡谷晚风");
  await page.keyboard.press("Enter");
  await expect(page.getByRole("button", { name: /^ID/ })).toContainText("峡谷晚风");
  await expect(page.getByRole("textbox")).toHaveCount(0); // the field's page has closed
  await page.getByRole("button", { name: "提交" }).tap();
  const seat = async () => (await service.call("roomNow", { rid })).seats.find(({ uid }) => uid === guest.uid);
  await expect.poll(seat).toMatchObject({ gameId: "峡谷晚风", gameZone: "weichat" });
  await choose();
  await expect(page.getByRole("button", { name: "区服" })).toContainText("微信区");
});
