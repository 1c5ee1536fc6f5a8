/*
 * Changes the service while a browser shows the discovery tab: someone enters a room, the tab is
 * tapped again, and the count shown must grow by one. A single failed request must then leave the
 * list on screen. Finally the list leads through the filters into the room, which the service's
 * own record of visitors confirms.
 */
import { expect, test } from "../journey";

test("the discovery tab counts the people in rooms, and leads into a room", async ({ service }) => {
  const [me, host] = [await service.person(), await service.person({ name: "阿柚" })];
  const { rid } = await service.call("room", { owner: host.uid, name: "[官方]晚风歌会", types: "joy" });
  await service.call("member", { uid: host.uid, rid, act: "enter" });
  const page = await me.open();
  await page.getByRole("tab", { name: "发现" }).click();
  await expect(page.getByRole("heading", { name: "发现" })).toBeVisible();
  await expect(page.getByText("周末开黑节")).toBeVisible();
  const songs = page.getByRole("listitem").filter({ hasText: "娱乐房" });
  // Tries again, because a user of an earlier journey may leave his room meanwhile.
  await expect(async () => {
    // Each try reads the count afresh, because each also adds a new person: after "3人在线" the text
    // must become "4人在线". A missing text gives NaN, which matches nothing and leads to another
    // try.
    const before = Number.parseInt((await songs.getByText("人在线").textContent()) ?? "", 10);
    await service.call("member", { uid: (await service.person()).uid, rid, act: "enter" });
    await page.getByRole("tab", { name: "发现" }).click();
    await expect(songs).toContainText(`${before + 1}人在线`, { timeout: 5000 });
  }).toPass();
  await service.call("fault", { path: "room/found", answer: 500, times: 1 });
  await page.getByRole("tab", { name: "发现" }).click();
  await expect(page.getByRole("status")).not.toBeEmpty();
  await expect(songs).toBeVisible();

  await songs.getByRole("button").click();
  const room = page.getByRole("button", { name: /^娱乐 ?晚风歌会/ });
  await expect(room).toContainText("[接待]阿柚");
  await page.getByRole("tab", { name: "处对象" }).click();
  await expect(page.getByText("暂无数据").first()).toBeVisible();
  await page.getByRole("tab", { name: "娱乐" }).click();
  await room.click();
  await expect(page.getByText("晚风歌会").last()).toBeVisible();
  // Polled, because the name can be on screen before the service has recorded the visitor.
  await expect.poll(async () => (await service.call("roomNow", { rid })).visitors).toContain(me.uid);
});
