/*
 * Walks through what a user can do on a friend's page, with the friendship and the room set up
 * beforehand by direct calls. The steps build on each other: the block must be lifted before
 * following works, and the visit to the room comes last because it leaves the page.
 */
import { expect, test } from "../journey";

test("a user gives a friend a name on his page, blocks and unblocks him, and joins him in his room", async ({ service }) => {
  const [me, friend] = [
    await service.person({ name: "我" }),
    await service.person({ name: "阿柚", birthday: "2000-10-01", sex: 2 }),
  ];
  const { rid } = await service.call("room", { owner: friend.uid, name: "晚风电台" });
  await service.call("relation", { uid: me.uid, act: "befriend", to: friend.uid });
  const page = await me.open(`/image/${friend.uid}`);
  // The first of October falls under Libra, 天秤座, and sex 2 is shown as 女.
  await expect(page.getByText("天秤座女")).toBeVisible();

  await page.getByRole("button", { name: "设置备注名" }).click();
  await page.getByRole("textbox").fill("柚子");
  await page.getByRole("textbox").press("Enter");
  await expect(page.getByText("备注名：柚子")).toBeVisible();

  const choose = async (name: string) => {
    await page.getByRole("button", { name: "更多" }).click();
    // `exact` matters here, since 拉黑 is also part of 解除拉黑.
    await page.getByRole("button", { name, exact: true }).click();
  };
  await choose("拉黑");
  await page.getByRole("button", { name: "确定" }).click();
  const follow = page.getByRole("contentinfo").getByRole("button", { name: "关注" });
  // Following a blocked user brings up the blacklist message. The same button is pressed again
  // once the block is lifted.
  await follow.click();
  await expect(page.getByText("黑名单")).toBeVisible();
  await choose("解除拉黑");
  await expect(page.getByText("已完成操作").last()).toBeVisible();
  await service.call("member", { uid: friend.uid, rid, act: "enter" });
  await follow.click();
  await page.getByRole("button", { name: "踩房" }).click();
  await expect(page.getByRole("heading", { name: "晚风电台" })).toBeVisible();
});
