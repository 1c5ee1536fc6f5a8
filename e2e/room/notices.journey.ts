/*
 * Checks what appears over a page unasked: notices about other rooms, the news of a new couple,
 * and a toast that refuses to start a game. The first two tests wait for the greeting in the log
 * before anything is sent, and then follow a message until it has gone or was tapped. The last one
 * compares positions on the screen instead of texts.
 */
import { expect, test } from "../journey";

test("notices about other rooms pass over a room one after another, and a tap on one leads there", async ({ service }) => {
  const [host, fan] = [await service.person({ name: "阿柚" }), await service.person({ name: "阿哲", money: 20_000 })];
  const there = await service.call("room", { owner: host.uid, name: "热闹的地方" });
  const here = await service.call("room", { owner: fan.uid, name: "安静的地方" });
  const page = await fan.open(`/room/${here.rid}`);
  await expect(page.getByRole("log")).toContainText("欢迎"); // the room is connected
  await page.getByRole("button", { name: "周末开黑节" }).waitFor();
  // Both notices carry the id of the other room, so a tap on one has to lead away from the room
  // that the fan is in.
  const happen = { uid: host.uid, rid: there.rid, giftId: 11, giftNum: 2 };
  // The two are sent one right after the other, so the second has to wait for its turn: the checks
  // below expect the box first, then the gift, and then no box any more.
  await service.call("notice", { ...happen, type: "box", boxName: "惊喜礼盒", num: 10 });
  await service.call("notice", { ...happen, type: "package", to: fan.uid });

  await expect(page.getByText("开启10个惊喜礼盒! 获得")).toBeVisible();
  const gift = page.getByRole("button", { name: /打赏.*阿哲.*热闹的地方/ });
  await expect(gift).toBeVisible();
  await expect(page.getByText("开启10个惊喜礼盒! 获得")).toHaveCount(0);
  await gift.tap();
  await expect(page.getByRole("heading", { name: "热闹的地方" })).toBeVisible();
});

test("a new couple is announced over any page, also to a user who has left the room", async ({ service }) => {
  const [host, ann, ben] = [
    await service.person(),
    await service.person({ name: "安安" }),
    await service.person({ name: "小北" }),
  ];
  const { rid } = await service.call("room", { owner: host.uid, name: "今晚心动", types: "cp-love" });
  // `as const` makes this a tuple of exactly three pages, so none of the names taken from it on
  // the next line can be undefined for the compiler.
  const pages = [await host.open(`/room/${rid}`), await ann.open(`/room/${rid}`), await ben.open(`/room/${rid}`)] as const;
  const [lead, his, hers] = pages;
  for (const page of pages) await expect(page.getByRole("log")).toContainText("欢迎");
  // The index serves as the position: the host gets 0, 安安 1 and 小北 2. That is why each guest below
  // chooses the number of the other one.
  for (const [position, { uid }] of [host, ann, ben].entries()) await service.call("member", { uid, rid, act: "sit", position });
  const next = async (step: string) => {
    // A sheet that is still closing would be found in place of the new one.
    await expect(lead.getByRole("dialog")).toHaveCount(0);
    await lead.getByRole("button", { name: "房间操作" }).tap();
    await lead.getByRole("dialog").getByText(step).tap();
  };
  await next("相亲-嘉宾交流");
  await next("相亲-选择心动");
  await his.getByRole("button", { name: "选择2号" }).dblclick(); // a double tap counts as one choice
  await hers.getByRole("button", { name: "选择1号" }).tap();
  await expect(his.getByText("已选")).toBeVisible();
  await expect(hers.getByText("已选")).toBeVisible();
  await next("相亲-心动揭晓");
  // She leaves the room's page after the last step but before the first number is revealed, so the
  // news has to find her on another page.
  await his.getByRole("button", { name: "返回" }).tap();
  await his.getByRole("button", { name: "离开房间" }).waitFor();
  await lead.getByRole("button", { name: "揭晓1号" }).tap();
  await lead.getByRole("button", { name: "揭晓2号" }).tap();
  // Either name may come first in the sentence.
  const couple = his.getByText(/恭喜.*安安|恭喜.*小北/);
  await expect(couple).toBeVisible();
  await expect(couple).toHaveCount(0);
});

test("the reason why a game cannot start does not cover the newest message of its room", async ({ service }) => {
  const host = await service.person({ name: "阿柚" });
  const { rid } = await service.call("room", { owner: host.uid, type: "under", background: "under" });
  const page = await host.open(`/room/${rid}`);
  await page.getByRole("button", { name: "参加" }).click();
  const lines = page.getByRole("log");
  // The guests enter without joining the game, so the host remains the sole player and the start
  // is refused. Their arrivals also fill the log, and 路人11 is the last of the twelve.
  for (let guest = 0; guest < 12; guest++) {
    const { uid } = await service.person({ name: `路人${guest}` });
    await service.call("member", { rid, uid, act: "enter" });
  }
  const newest = lines.getByText("路人11");
  await expect(newest).toBeInViewport();
  await page.getByRole("button", { name: "开始", exact: true }).click();
  const toast = page.getByRole("status").filter({ hasText: "人" });
  const endOf = (part: typeof toast) => part.evaluate((at) => at.getBoundingClientRect().bottom);
  // `bottom` grows downwards, so the message has to end more than 20 pixels below the toast: with
  // ends at 600 and 560 the difference of 40 passes, with 600 and 590 it does not.
  await expect.poll(async () => (await endOf(newest)) - (await endOf(toast))).toBeGreaterThan(20);
});
