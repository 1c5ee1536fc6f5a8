/*
 * Prepares friends, fans and a group through the service, then walks through the chat page's tabs
 * for groups, fans and friends. One follower is added while the fans are on screen, to see that
 * the list updates itself. The last step goes from a friend's row to the room where the service
 * has put him.
 */
import { expect, goBack, test } from "../journey";

test("the lists of friends show new fans and friends who are in a room, and lead to that room", async ({ service }) => {
  const [me, host, fan] = [
    await service.person({ name: "我" }),
    await service.person({ name: "阿柚", sign: "晚上九点，准时开麦" }),
    await service.person({ name: "北岛听风" }),
  ];
  const { rid } = await service.call("room", { owner: host.uid, name: "晚风电台" });
  await service.call("member", { uid: host.uid, rid, act: "enter" });
  await service.call("relation", { uid: me.uid, act: "befriend", to: host.uid });
  // Eleven followers and the named fan make twelve rows, so that there is a last row to scroll to.
  for (let other = 0; other < 11; other++) {
    await service.call("relation", { uid: (await service.person()).uid, act: "follow", to: me.uid });
  }
  await service.call("relation", { uid: fan.uid, act: "follow", to: me.uid });
  await service.call("group", { id: 8806, name: "晚风小队", owner: me.uid, members: [me.uid, host.uid, fan.uid] });

  const page = await me.open();
  await page.getByRole("tab", { name: "聊天" }).click();
  await page.getByRole("tab", { name: "群组" }).click();
  await expect(page.getByText("晚风小队")).toBeVisible();
  await page.getByRole("tab", { name: "粉丝" }).click();
  await expect(page.getByRole("article").filter({ hasText: "北岛听风" })).toContainText("1");
  const newest = await service.person({ name: "小兔几" });
  await service.call("relation", { uid: newest.uid, act: "follow", to: me.uid });
  await expect(page.getByRole("article").filter({ hasText: "小兔几" })).toContainText("1"); // a new fan appears while the list is open
  const fans = page.getByRole("article").filter({ hasText: "用户" });
  await fans.last().scrollIntoViewIfNeeded();
  // Playwright clicks the middle of the button and waits while something else would receive the
  // click, so a covering tab bar makes this step time out.
  await fans.last().getByRole("button").last().click(); // the tabs do not cover the last row
  await goBack(page);
  await page.getByRole("tab", { name: "好友" }).click();
  const friend = page.getByRole("article").filter({ hasText: "阿柚" }).first();
  await expect(friend).toContainText("晚上九点");
  await friend.getByRole("button").last().click();
  await expect(page.getByText("晚风电台")).toBeVisible();
});
