import { expect, goBack, test } from "../journey";

test("friends found a group, add and remove members, let a stranger join, and leave it", { tag: "@native" }, async ({
  service,
}) => {
  const names = ["阿柚", "北岛听风", "小兔几", "月亮打烊了"];
  const people = await Promise.all(names.map((name) => service.person({ name })));
  const [ann, ben] = people as [(typeof people)[0], (typeof people)[0]];
  for (const { uid } of people.slice(1)) await service.call("relation", { uid: ann.uid, act: "befriend", to: uid });

  const page = await ann.open();
  await page.getByRole("tab", { name: "聊天" }).click();
  await page.getByRole("tab", { name: "群组" }).click();
  await page.getByRole("button", { name: "发起群聊" }).click();
  await page.getByRole("button", { name: "创建群" }).click();
  await expect(page.getByText("请至少选择一个好友")).toBeVisible();
  await page.getByRole("button", { name: "小兔几" }).click();
  await page.getByRole("button", { name: "北岛听风" }).click();
  await expect(page.getByText("小兔几，北岛听风")).toBeVisible();
  await page.getByRole("button", { name: "创建群" }).click();
  await page.getByRole("button", { name: "阿柚、小兔几、北岛听风" }).click();
  await expect(page.getByText("「阿柚」邀请「小兔几」「北岛听风」加入了群聊")).toBeVisible();
  const benPage = await ben.open();
  await benPage.getByRole("tab", { name: "聊天" }).click();
  await benPage.getByRole("button", { name: "阿柚、小兔几、北岛听风" }).click();

  await page.getByRole("button", { name: "群资料" }).click();
  await page.getByRole("button", { name: "添加成员" }).click();
  await expect(page.getByRole("button", { name: "小兔几" })).toHaveCount(0); // friends who are members already are not offered
  await page.getByRole("button", { name: "月亮打烊了" }).click();
  await page.getByRole("button", { name: "添加成员" }).last().click();
  await expect(page.getByRole("article")).toHaveCount(3);
  await expect(benPage.getByText("「阿柚」邀请「月亮打烊了」加入了群聊").last()).toBeVisible();

  await page.getByRole("button", { name: "月亮打烊了" }).click();
  await page.getByRole("button", { name: "禁言" }).click();
  await page.getByRole("button", { name: "2小时", exact: true }).click();
  await expect(page.getByRole("button", { name: "禁言" })).toContainText(/\d{4}-\d\d-\d\d/);
  await page.getByRole("button", { name: "移出本群" }).click();
  await page.getByRole("button", { name: "确定" }).click();
  await expect(page.getByRole("article")).toHaveCount(2);

  await page.getByRole("button", { name: "群管理" }).click();
  await page.getByRole("button", { name: "群名" }).click();
  await page.getByRole("textbox").fill("周五狼人杀");
  await page.getByRole("button", { name: "提交" }).click();
  await page.getByRole("switch", { name: "允许通过搜索加群" }).click();
  await page.getByRole("button", { name: "提交" }).click();
  await expect(page.getByRole("heading", { name: "周五狼人杀" })).toBeVisible();
  await expect(benPage.getByRole("heading", { name: "周五狼人杀" })).toBeVisible();

  const stranger = await (await service.person({ name: "橘子汽水" })).open();
  await stranger.getByRole("button", { name: "搜索" }).click();
  await stranger.getByPlaceholder("搜索ID/昵称").fill("狼人杀");
  const found = stranger.getByRole("article").filter({ hasText: "周五狼人杀" });
  await found.getByRole("button", { name: "加入", exact: true }).click();
  await stranger.getByRole("button", { name: "申请加入" }).click();
  await stranger.getByRole("button", { name: "确定" }).click();
  await expect(stranger.getByText("「橘子汽水」加入了群聊")).toBeVisible();
  await goBack(stranger);
  await expect(found).toContainText("已加入");

  await page.getByRole("switch", { name: "群消息通知" }).click();
  await expect(page.getByRole("switch", { name: "群消息通知" })).not.toBeChecked();

  await page.getByRole("button", { name: "退出群" }).click();
  await page.getByRole("button", { name: "确定" }).click();
  await expect(benPage.getByText("「小兔几」成为新群主").last()).toBeVisible();
});

test("a silenced member can leave a group, manages it once its founder allows that, and writes once he succeeds him", async ({
  service,
}) => {
  const [ann, ben] = [await service.person(), await service.person()];
  await service.call("group", { id: 80_321, name: "周五狼人杀", owner: ann.uid, members: [ben.uid], muted: [ben.uid] });
  const page = await ben.open("/userChat/group/80321/x");
  await expect(page.getByRole("button", { name: "你已被禁言" })).toBeVisible();
  await page.getByRole("button", { name: "群资料" }).click();
  await expect(page.getByRole("button", { name: "退出群" })).toBeVisible();

  const annPage = await ann.open("/userChat/group/80321/x");
  await annPage.getByRole("button", { name: "群资料" }).click();
  await annPage.getByRole("button", { name: "群管理" }).click();
  await expect(page.getByRole("button", { name: "群管理" })).toHaveCount(0);
  await annPage.getByRole("switch", { name: "允许群成员管理群" }).click();
  await annPage.getByRole("button", { name: "提交" }).click();
  await expect(page.getByRole("button", { name: "群管理" })).toBeVisible();
  await annPage.getByRole("button", { name: "退出群" }).click();
  await annPage.getByRole("button", { name: "确定" }).click();
  await goBack(page);
  await expect(page.getByPlaceholder("请输入内容...")).toBeVisible();
});
