/*
 * Drives the pages of a host, a manager, a guest and a companion against one service, to check
 * that what is done to one person in a room shows on the others' pages. Sheets about people go
 * through `open`, which waits until no sheet is left and the row is listed, and then `choose`,
 * which taps a button in the sheet now open. Setup steps skip the interface and use
 * `service.call`, and `roomNow` tells who is present and who sits where. Pages follow the service
 * with a delay, so most steps wait for something visible before the next one acts.
 */
import type { Page } from "@playwright/test";
import { expect, test } from "../journey";

/**
 * The exact name inside an article finds the row of a list; a seat's button, with a label such as
 * "2号麦 阿哲", does not match.
 */
const person = (page: Page, name: string) => page.getByRole("article").getByRole("button", { name, exact: true });
/**
 * Opens a person's menu by a tap on the portrait, because the room's small window may cover the middle. `tabs`: how
 * many tabs list that person, of which the last is open.
 */
const open = async (page: Page, name: string, tabs = 1) => {
  await expect(menu(page)).toHaveCount(0); // the last sheet has closed
  // The count has to be settled before the tap, because `.last()` takes whatever is last at that
  // moment: with two tabs and one list still missing, it would hit the row in the wrong tab.
  await expect(person(page, name)).toHaveCount(tabs);
  await person(page, name)
    .last()
    .tap({ position: { x: 30, y: 30 } });
};
/**
 * Returns after the tap without waiting for the sheet to close; the next `open` does that. Two
 * calls in a row work where one sheet leads to another, as the ban does with its duration.
 */
const choose = (page: Page, name: string) => page.getByRole("dialog").getByRole("button", { name, exact: true }).tap();
/**
 * `open` can use this constant although it is declared later, because its body runs only when a
 * test calls it.
 */
const menu = (page: Page) => page.getByRole("dialog");

test("a host puts a user out of his room, finds him in the list of banned users, and lets him come back", async ({ service }) => {
  const [host, guest] = [await service.person({ name: "阿柚" }), await service.person({ name: "阿哲" })];
  const { rid } = await service.call("room", { owner: host.uid, name: "小屋" });
  const [page, his] = [await host.open(`/room/${rid}`), await guest.open(`/room/${rid}`)];
  await his.getByRole("button", { name: "2号麦" }).tap();
  await expect(page.getByRole("button", { name: "2号麦 阿哲" })).toBeVisible();
  // Written before the ban, so that a visitor who comes afterwards can show whether the text is
  // still handed out.
  await service.call("member", { rid, uid: guest.uid, act: "write", text: "谁来吵一架" });

  await page.getByRole("button", { name: "人在线" }).tap();
  await expect(page.getByRole("article").filter({ hasText: "阿哲" })).toContainText("麦上");
  await open(page, "阿哲");
  await choose(page, "踢出房间");
  await choose(page, "1天");
  await expect(his.getByText("你已被踢出房间")).toBeVisible();
  await expect(his.getByRole("tablist").first()).toBeVisible();
  await expect(person(page, "阿哲")).toHaveCount(0);
  const { visitors, seats } = await service.call("roomNow", { rid });
  // The index in `seats` is the position, so `seats[2]` is the 2号麦 that the guest took, and 0
  // stands for nobody. The ban has to clear him from both the visitors and the seat.
  expect([visitors, seats[2]?.uid]).toEqual([[host.uid], 0]);

  // This page stays on the refusal and is used again at the end, after the ban is lifted.
  const again = await guest.open(`/room/${rid}`);
  await expect(again.getByText("你已被踢出房间，请稍后再来")).toBeVisible();
  const other = await (await service.person()).open(`/room/${rid}`);
  // Without this wait the count of 0 below would also hold on a page that has not loaded any
  // messages yet.
  await other.getByText("安全提示").waitFor();
  await expect(other.getByText("谁来吵一架")).toHaveCount(0);

  await page.getByRole("tab", { name: "日志" }).tap();
  await expect(page.getByText("阿柚把阿哲踢出房间1天")).toBeVisible();
  await page.getByRole("tab", { name: "封禁" }).tap();
  await expect(page.getByRole("article").filter({ hasText: "阿哲" })).toContainText("1天");
  await open(page, "阿哲");
  await choose(page, "解除封禁");
  await expect(person(page, "阿哲")).toHaveCount(0);
  await again.reload();
  await expect(again.getByRole("heading", { name: "小屋" })).toBeVisible();
});

test("a manager finds a user and gives him a seat, and once he loses that right it is gone from his open menu, too", async ({
  service,
}) => {
  const [host, ben, guest] = [
    await service.person({ name: "阿柚" }),
    await service.person({ name: "小北" }),
    await service.person({ name: "阿哲" }),
  ];
  const { rid } = await service.call("room", { owner: host.uid, name: "小屋" });
  // This guest needs no page, as he is just somebody to be found in the list.
  await service.call("member", { rid, uid: guest.uid, act: "enter" });
  const [page, his] = [await host.open(`/room/${rid}`), await ben.open(`/room/${rid}`)];
  await his.getByText("安全提示").waitFor();
  await page.getByRole("button", { name: "人在线" }).tap();
  await open(page, "小北");
  await choose(page, "设为接待管理");
  await expect(page.getByRole("article").filter({ hasText: "小北" })).toContainText("管理");

  await his.getByRole("button", { name: "4号麦" }).tap();
  // The first choice starts from the empty seat 4 and leads to the people in the room; the second,
  // in the menu of 阿哲, puts him on that seat.
  await choose(his, "抱人上麦");
  await open(his, "阿哲");
  await choose(his, "抱人上麦");
  await expect.poll(async () => (await service.call("roomNow", { rid })).seats[4]?.uid).toBe(guest.uid);

  await expect(his.getByRole("article").filter({ hasText: "阿哲" })).toContainText("麦上"); // waits until the rows are sorted again
  // This menu stays open on the manager's page while the host works on the other page, so that the
  // loss of the right meets an open menu.
  await open(his, "阿哲");
  await expect(menu(his).getByText("踢出房间")).toBeVisible();
  await page.getByRole("tab", { name: "管理员" }).tap();
  // 小北 is now listed among the people online and among the managers, hence 2; the tap goes to the
  // managers' tab, which was opened last.
  await open(page, "小北", 2);
  await choose(page, "取消管理");
  await expect(menu(his).getByText("踢出房间")).toHaveCount(0);
  // Shows that the menu is still open, so the entry above was taken out of it and did not just
  // vanish with the whole sheet.
  await expect(menu(his).getByText("看资料")).toBeVisible();
  // An array demands exactly these texts in this order, so one further tab left over from the
  // manager's time would fail.
  await expect(his.getByRole("tab")).toHaveText(["贡献榜", "魅力榜", "守护榜", "贵族"]);
});

test("a host sends a customer's wish to companions, who come to his room", async ({ service }) => {
  const [host, boss] = [await service.person({ name: "阿柚" }), await service.person({ name: "阿哲" })];
  const companion = await service.person({ name: "大神", role: 3 });
  const { rid } = await service.call("room", {
    owner: host.uid,
    name: "派单厅",
    types: "order",
    mode: "lock",
    reception: 1,
    paier: 1,
  });
  for (const { uid } of [host, boss]) await service.call("member", { rid, uid, act: "enter" });
  const seats = [
    { to: host.uid, position: 0 },
    { to: boss.uid, position: 8 },
  ];
  for (const seat of seats) await service.call("member", { rid, uid: host.uid, act: "sit", ...seat });
  const [page, his] = [await host.open(`/room/${rid}`), await companion.open()];
  await page.getByRole("button", { name: "派单", exact: true }).tap();
  await page.getByRole("button", { name: "品类" }).tap();
  await page.getByRole("button", { name: "王者荣耀" }).tap();
  // No step picks a service: choosing 王者荣耀 has filled it in.
  await expect(page.getByRole("button", { name: "服务" })).toContainText("语音连麦");
  await page.getByRole("textbox").fill("会打辅助");
  await service.call("fault", { path: "room/send", answer: "cut", times: 1 }); // only the response gets lost
  // The double tap comes on top of the lost response, so the wish could be sent twice in two ways.
  // The count of 1 at the end of the test shows that it was taken once.
  await page.getByRole("button", { name: "确定发送" }).dblclick();
  await expect(page.getByRole("button", { name: "结束" })).toBeVisible();

  await his.getByRole("tab", { name: "聊天" }).tap();
  await expect(his.getByText("「派单厅」派单：王者荣耀，「会打辅助」")).toBeVisible();
  await service.call("live", { ms: 20_000 });
  // Host and customer make two visitors, so a third one must have come because of the wish.
  await expect.poll(async () => (await service.call("roomNow", { rid })).visitors.length).toBeGreaterThan(2);
  const send = page.getByRole("button", { name: "派单", exact: true });
  await service.call("member", { rid, uid: boss.uid, act: "stand" });
  await expect(send).toBeVisible(); // the button is shown again until the customer has a seat
  await service.call("member", { rid, uid: host.uid, act: "sit", to: boss.uid, position: 8 });
  await page.getByRole("button", { name: "结束" }).tap();
  await expect(send).toBeVisible();
  await expect(page.getByText("本周已点1单")).toBeVisible();
});
