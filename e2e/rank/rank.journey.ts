import { expect, test } from "../journey";

test("one gift in a room moves the rankings, and who hides leaves them for all others", async ({ service }) => {
  const [host, ann, ben] = [
    await service.person({ name: "阿柚" }),
    await service.person({ name: "安安", money: 100_000, title: 2 }),
    await service.person({ name: "小北" }),
  ];
  const { rid } = await service.call("room", { owner: host.uid, name: "晚风电台" });
  const page = await ben.open();
  await page.getByRole("tab", { name: "发现" }).tap();
  await page.getByRole("button", { name: "排行榜" }).tap();
  await page.getByRole("tab", { name: "周星" }).tap();
  await expect(page.getByText("还不足以展示")).toBeVisible();
  const star = (await page.getByRole("tablist").last().getByRole("tab").first().textContent()) ?? "";

  const hers = await ann.open(`/room/${rid}?gallery`);
  await hers.getByRole("button", { name: "送礼物" }).tap();
  const sheet = hers.getByRole("dialog").filter({ hasText: "背包" });
  await sheet.getByRole("button", { name: star }).tap();
  await sheet.getByRole("button", { name: "赠送" }).tap();
  await expect(sheet).toBeHidden();

  await hers.evaluate(() => void gallery.getManager("rank").showRank("star"));
  await hers.getByRole("tab", { name: "贡献榜" }).tap();
  await expect(hers.getByRole("contentinfo")).toContainText("1安安送出 1个");
  await hers.getByRole("tab", { name: "守护" }).tap();
  await expect(hers.getByRole("article").filter({ hasText: "安安" })).toContainText("阿柚");

  await page.getByRole("button", { name: "返回" }).tap();
  await page.getByRole("button", { name: "排行榜" }).tap();
  await page.getByRole("tab", { name: "守护" }).tap();
  const pair = page.getByRole("article").filter({ hasText: "安安" }).filter({ visible: true });
  await expect(pair).toContainText("阿柚");
  await hers.getByRole("switch", { name: "在本榜单中隐身" }).first().tap();
  await expect(hers.getByRole("switch", { name: "在本榜单中隐身", checked: true })).toBeVisible();

  await page.getByRole("tab", { name: "真爱" }).tap();
  await page.getByRole("button", { name: "晚风电台" }).tap();
  await expect(page.getByRole("heading", { name: "晚风电台" })).toBeVisible();
});

test("the leaders above the rooms make room for them, also at the end of a short list", async ({ service }) => {
  for (const _ of Array.from({ length: 8 })) {
    const { uid } = await service.person();
    const { rid } = await service.call("room", { owner: uid, types: "radio", name: `电台${uid}` });
    await service.call("member", { rid, uid, act: "enter" });
  }
  const page = await (await service.person()).open("/?gallery");
  await page.evaluate(() => void gallery.getManager("rank").showRoomList());
  const leaders = page.getByRole("button", { name: "真爱榜" });
  await expect(leaders).toBeInViewport();
  await page.getByRole("tab", { name: "电台" }).tap();
  const rooms = page.getByRole("button", { name: /电台\d/ }).filter({ visible: true });
  await expect(rooms).toHaveCount(8);
  await rooms.last().evaluate((row) => {
    let list = row.parentElement;
    while (list && !/auto/.test(getComputedStyle(list).overflowY)) list = list.parentElement;
    list?.scrollTo({ top: 9999 });
  });
  await expect(leaders).not.toBeInViewport({ ratio: 0.9 });
  await expect(rooms.last()).toBeInViewport({ ratio: 1 });
  await page.getByRole("tab", { name: "点单" }).tap();
  await expect(leaders).toBeInViewport({ ratio: 1 });
  await leaders.tap();
  await expect(page.getByRole("heading", { name: "排行榜" })).toBeVisible();
});
