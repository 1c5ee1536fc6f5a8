/*
 * Leads one owner through the whole life of a personal room, from the consent and the invitation
 * to closing it and opening a second one. His page stays the same throughout, while a friend's
 * page shows what reaches other people. `openMine` starts from the tabs of the main page, so the
 * room has to be left or closed before it is called again; `choose` works inside the room.
 */
import { expect, test } from "../journey";

test("a user opens a room of his own, invites a friend, looks around, edits and closes it, and opens it again", async ({
  service,
}) => {
  const owner = await service.person({ name: "阿柚", idcard: 3 });
  const friends = [await service.person({ name: "阿哲" }), await service.person(), await service.person()];
  for (const { uid } of friends) await service.call("relation", { uid: owner.uid, act: "befriend", to: uid });
  const page = await owner.open("/");
  const openMine = async () => {
    await page.getByRole("tab", { name: "聊天" }).tap();
    await page.getByRole("button", { name: "选择操作" }).tap();
    await page.getByRole("dialog").getByText("我的房间").tap();
    await page.getByRole("button", { name: "个人房" }).tap();
  };

  await openMine();
  // Refusing must lead to no choice of types, and must not count as an answer: the next attempt
  // asks again.
  await page.getByRole("button", { name: "不同意" }).tap();
  await expect(page.getByText("选择你要创建的类型")).toHaveCount(0);
  await openMine();
  await page.getByRole("button", { name: "同意", exact: true }).tap();

  await page.getByRole("button", { name: "聊天" }).tap();
  await page.getByRole("button", { name: "一起听雨" }).tap();
  // The double tap must not leave a second room page behind, as a single 返回 has to reach the tabs
  // further down.
  await page.getByRole("button", { name: "创建", exact: true }).dblclick();
  await expect(page.getByText("邀请好友加入房间吧!")).toBeVisible();
  await page.getByRole("button", { name: "确定" }).tap();
  // Nobody is chosen yet, so this is refused with a hint, and the list stays open for the choice
  // that follows.
  await page.getByRole("button", { name: "邀请加入" }).tap();
  await expect(page.getByText("请至少选择一个好友")).toBeVisible();
  await page.getByRole("button", { name: "阿哲", exact: true }).tap();
  await page.getByRole("button", { name: "邀请加入" }).tap();
  await expect(page.getByText("已发送")).toBeVisible();
  await expect(page.getByRole("heading", { name: "邀请好友" })).toHaveCount(0);

  await page.getByRole("button", { name: "返回" }).tap();
  await expect(page.getByRole("tab", { name: "聊天" })).toBeVisible(); // both pages for a new room have closed
  await page.getByRole("tab", { name: "发现" }).tap();
  // The cast tells the compiler that the first of the three friends exists; the index alone may be
  // typed as possibly undefined.
  const guest = await (friends[0] as typeof owner).open("/");
  await guest.getByRole("tab", { name: "聊天" }).tap();
  const invitation = guest.getByRole("article").filter({ hasText: "阿柚邀请你进入房间一起听雨" });
  await invitation.getByRole("button", { name: "阿柚", exact: true }).tap();
  await guest.getByRole("button", { name: /一起听雨.*加入/ }).tap();
  await expect(guest.getByRole("heading", { name: "一起听雨" })).toBeVisible();
  await page.getByRole("button", { name: "回到一起听雨" }).tap();
  // The friend has tapped no seat: he got this one by joining through the invitation.
  await expect(page.getByRole("button", { name: "1号麦" })).toContainText("阿哲");

  const choose = async (operation: string) => {
    await page.getByRole("button", { name: "房间操作" }).tap();
    await page.getByRole("dialog").getByText(operation).tap();
  };
  await choose("修改资料");
  await page.getByRole("button", { name: "标题" }).tap();
  await page.getByRole("textbox").fill("雨停了");
  await page.getByRole("button", { name: "提交" }).tap();
  await page.getByRole("button", { name: "类型" }).tap();
  await page.getByRole("dialog").getByText("处对象").tap();
  // The lock is switched on without a password, so saving is refused. The second tap on the switch
  // takes it back, and the same button then saves the title and the type.
  await page.getByRole("switch", { name: "房间加锁" }).tap();
  await page.getByRole("button", { name: "确定" }).tap();
  await expect(page.getByText("需要给房间设置一个4位密码")).toBeVisible();
  await page.getByRole("switch", { name: "房间加锁" }).tap();
  await page.getByRole("button", { name: "确定" }).tap();
  await expect(guest.getByRole("heading", { name: "雨停了" })).toBeVisible();

  await choose("关闭房间");
  await page.getByRole("button", { name: "确定" }).tap();
  await expect(guest.getByText("本房间已被关闭")).toBeVisible();
  // This time no consent is asked for: the agreement given above still holds, and the types come
  // up directly.
  await openMine();
  await page.getByRole("button", { name: "游戏" }).tap();
  await page.getByRole("button", { name: "请填写个房间名" }).tap();
  await page.getByRole("textbox").fill("第二季");
  await page.getByRole("button", { name: "创建", exact: true }).tap();
  await page.getByRole("button", { name: "取消" }).tap(); // invites no friends this time
  await expect(page.getByRole("heading", { name: "第二季" })).toBeVisible();
  // A personal room is looked up by its owner's uid, which serves as its id.
  expect((await service.call("roomNow", { rid: owner.uid })).config).toMatchObject({ type: "game", property: "private" });
});
