import { expect, test } from "../journey";

/** Taps the first row at the very moment when the rows begin to move. */
const tapAsRowsMove = () => ({
  tapped: new Promise<void>((done) => {
    const watch = new MutationObserver(() => {
      const row = document.querySelector<HTMLElement>("[aria-busy=true] article button");
      if (!row) return;
      watch.disconnect();
      row.click();
      done();
    });
    watch.observe(document.body, { subtree: true, attributeFilter: ["aria-busy"] });
  }),
});

test("the list of chats folds strangers into one entry, and keeps what is read, pinned or deleted", { tag: "@native" }, async ({
  service,
}) => {
  const [me, friend, other, stranger] = [
    await service.person({ name: "我" }),
    await service.person({ name: "阿柚" }),
    await service.person({ name: "北岛听风" }),
    await service.person({ name: "路人甲" }),
  ];
  for (const { uid } of [friend, other]) await service.call("relation", { uid: me.uid, act: "befriend", to: uid });
  const write = (from: number, content: string) => service.call("message", { from, to: me.uid, content });
  await write(friend.uid, "今晚八点开播");
  await write(other.uid, "来一把");
  await write(stranger.uid, "你好呀");
  await write(stranger.uid, "在吗");

  const page = await me.open();
  await page.getByRole("tab", { name: "聊天" }).click();
  // Finds only rows with a time, because the next tab's list has articles, too.
  const rows = page.getByRole("article").filter({ has: page.getByRole("time") });
  await expect(rows).toHaveText([/2.*打招呼.*有1个人和你打招呼/, /1.*北岛听风.*来一把/, /1.*阿柚.*今晚八点开播/]);
  const row = rows.last().getByRole("button", { name: "阿柚", exact: true });
  await expect(row).toHaveAccessibleDescription(/^(在线 )?1条未读 今晚八点开播/);
  const thumb = await page.evaluateHandle(tapAsRowsMove); // starts to watch before a message moves the rows
  await write(friend.uid, "人呢");
  await thumb.evaluate(({ tapped }) => tapped);
  await expect(rows).toHaveText([/2.*阿柚.*人呢/, /打招呼/, /北岛听风/]); // the tap opened no chat, so all are unread

  const choose = async (name: string, act: string) => {
    await rows.filter({ hasText: name }).getByRole("button").first().click({ delay: 700 });
    await page.getByRole("button", { name: act, exact: true }).click();
  };
  await choose("北岛听风", "置顶");
  await expect(rows).toHaveText([/北岛听风/, /阿柚/, /打招呼/]);
  await choose("阿柚", "删除");
  await expect(rows).toHaveText([/北岛听风/, /打招呼/]);
  await page.reload();
  await page.getByRole("tab", { name: "聊天" }).click();
  await expect(rows).toHaveText([/北岛听风/, /2.*打招呼/]);

  await rows.filter({ hasText: "打招呼" }).getByRole("button").first().click();
  await expect(rows.filter({ hasText: "在吗" })).toContainText("2");
  await page.getByRole("button", { name: "全部已读" }).click();
  await expect(rows.filter({ hasText: "在吗" })).toHaveText(/^路人甲/);

  await service.call("learn", { uid: me.uid, cid: 2, price: 1000 });
  await service.call("booking", { buyer: stranger.uid, companion: me.uid });
  await expect(page.getByText("暂时没有人和你打招呼")).toBeVisible(); // a buyer who has paid is no stranger
});

test("a list of chats that a chat covers sends no requests, and is up to date when it is shown again", async ({ service }) => {
  const [me, friend] = [await service.person({ name: "我" }), await service.person({ name: "阿柚" })];
  await service.call("relation", { uid: me.uid, act: "befriend", to: friend.uid });
  const write = (content: string) => service.call("message", { from: friend.uid, to: me.uid, content });
  await write("今晚八点开播");
  const page = await me.open();
  await page.getByRole("tab", { name: "聊天" }).click();
  const row = page.getByRole("article").filter({ hasText: "阿柚" }).first();
  await row.getByRole("button").first().click();
  await expect(page.getByRole("button", { name: "返回" })).toBeVisible();
  await page.waitForTimeout(1500); // lets the tab's own requests finish
  const asked: string[] = [];
  page.on("request", (request) => request.url().includes("friend/familiar") && asked.push(request.url()));
  for (const text of ["一", "二", "三", "人呢"]) {
    await write(text);
    await expect(page.getByText(text, { exact: true }).last()).toBeVisible();
  }
  await page.waitForTimeout(1500);
  expect(asked).toEqual([]);
  await page.getByRole("button", { name: "返回" }).click();
  await expect(row).toContainText("人呢");
});
