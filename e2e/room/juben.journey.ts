import type { Page } from "@playwright/test";
import { fingerOn } from "../finger";
import { expect, goBack, type Service, test } from "../journey";

/** Six players with their roles. The first has a phone, and the others are ready. */
async function table(service: Service) {
  const host = await service.person({ name: "阿柚" });
  const others = await Promise.all(["阿哲", "北岛", "桃桃", "小鹿", "晚风"].map((name) => service.person({ name })));
  const { rid } = await service.call("room", { owner: host.uid, type: "juben", property: "game" });
  const page = await host.open(`/room/${rid}`);
  await page.getByRole("article", { name: "白露" }).getByRole("button", { name: "扮演我吧" }).click();
  await expect(page.getByRole("article", { name: "白露" })).toContainText("阿柚");
  for (const [index, { uid }] of others.entries()) {
    await service.call("member", { rid, uid, act: "enter" });
    await service.call("juben", { rid, uid, act: "take", role: index ? index + 2 : 1 });
    await service.call("juben", { rid, uid, act: "ready" });
  }
  /** Completes a step for all players. The one with the phone does so by `button`. */
  const finish = async (button: string, votes?: string) => {
    for (const { uid } of others) await service.call("juben", { rid, uid, act: "done", ...(votes && { votes }) });
    await page.getByRole("button", { name: button }).click();
    const isSure = page.getByRole("dialog").getByRole("button", { name: "确定" });
    if (button === "完成搜证") await isSure.click(); // the app asks, because more searches are left
    await expect(page.getByRole("button", { name: /人未准备/ })).toBeVisible();
    await service.call("clock", { shift: 1100 });
  };
  return { host, rid, page, finish };
}

const title = (page: Page, name: string | RegExp) => expect(page.getByRole("heading", { name })).toBeVisible();
/** The part between the seats and the bottom bar. */
const content = (page: Page) => page.getByRole("region", { name: "雾港末班船" });
const top = (page: Page) => content(page).evaluate((box) => box.scrollTop);

/** How far the user has read, as the phone has stored it. */
const noted = (page: Page) =>
  page.evaluate(async () => {
    const names = (await indexedDB.databases()).map(({ name = "" }) => name);
    const opening = indexedDB.open(names.find((name) => name.startsWith("settings-")) ?? "");
    await new Promise((done) => (opening.onsuccess = done));
    const reading = opening.result.transaction("values").objectStore("values").get("Juben.LeftOff");
    await new Promise((done) => (reading.onsuccess = done));
    opening.result.close();
    return JSON.parse(reading.result ?? "{}").top;
  });

test("six players follow a script from its roles to the truth, and reloads in between lose nothing", { tag: "@plain" }, async ({
  service,
  plain,
}) => {
  const { page, finish } = await table(service);
  await page.getByRole("button", { name: "开始" }).click();
  await title(page, "剧情阅读");
  await page.getByText("你没有去餐厅").scrollIntoViewIfNeeded();
  await page.getByText("你少说的那句话").scrollIntoViewIfNeeded();
  const read = await top(page);
  expect(read).toBeGreaterThan(300);
  await expect.poll(() => noted(page)).toBe(read);
  await page.reload();
  await expect(page.getByText("你少说的那句话")).toBeInViewport();
  await expect.poll(async () => Math.abs((await top(page)) - read)).toBeLessThan(2);

  await finish("完成阅读");
  await title(page, "自我介绍");
  await expect.poll(async () => Math.abs((await top(page)) - read)).toBeLessThan(2); // the same text stays at the same position
  await finish("完成介绍");
  await title(page, "公共剧情");
  await finish("完成阅读");

  await title(page, "一轮搜证（3/3）");
  if (!plain) await service.call("fault", { path: "juben/clue", answer: "cut", times: 1 });
  await page.getByRole("button", { name: "头等舱" }).click();
  await expect(page.getByRole("img", { name: /头等舱·门闩上的血手印/ })).toBeVisible();
  await page.reload();
  await title(page, "一轮搜证（2/3）");
  await page.getByRole("button", { name: "线索", exact: true }).click();
  await page.getByRole("dialog").getByRole("button", { name: "头等舱" }).click();
  await page.getByRole("dialog").getByRole("listitem").getByRole("button", { name: "公开" }).last().click();
  await expect(page.getByText("公开成功")).toBeVisible();
  await page.getByRole("button", { name: "关闭" }).click();
  await page.getByRole("button", { name: "笔记" }).click();
  await page.getByPlaceholder("记录下新的灵感和发现吧").fill("七下钟声");
  await page.getByRole("button", { name: "记录" }).click();
  await page.getByRole("button", { name: "关闭" }).click();
  await finish("完成搜证");
  await title(page, "二轮搜证（2/2）");
  await finish("完成搜证");
  await title(page, "圆桌会议");
  await finish("会议结束");

  await content(page).getByRole("button", { name: "顾老板" }).click();
  await page.getByRole("button", { name: "七分钟" }).click();
  await page.reload();
  await expect(page.getByRole("button", { name: "七分钟" })).toHaveAttribute("aria-pressed", "true");
  await page.getByRole("button", { name: "笔记" }).click();
  await expect(page.getByRole("dialog").getByText("七下钟声")).toBeVisible();
  await page.getByRole("button", { name: "关闭" }).click();
  await finish("完成投票", '[{"qid":1,"opts":[15]}]');
  await title(page, "推理成功，积分+20");
  await expect(page.getByRole("dialog")).toHaveCount(0); // the picture of the result has closed
  await page.getByRole("button", { name: "查看详解" }).click();
  await expect(page.getByText("凶手是顾老板。")).toBeVisible();
});

test("a player sees a script's steps by a swipe from the edge, is asked before he leaves, and gets his role back", async ({
  service,
}) => {
  const { host, rid, page } = await table(service);
  await page.getByRole("button", { name: "开始" }).click();
  await title(page, "剧情阅读");
  const finger = await fingerOn(page);
  await finger.swipe([5, 500], [200, 500], 200);
  const steps = page.getByRole("dialog").getByRole("list");
  await expect(steps).toContainText("圆桌会议");
  await goBack(page);
  await expect(steps).toHaveCount(0);
  await page.getByRole("button", { name: "返回" }).click();
  await page.getByRole("button", { name: "继续玩" }).click();
  await title(page, "剧情阅读");
  await page.getByRole("button", { name: "返回" }).click();
  await page.getByRole("button", { name: "退出", exact: true }).click();
  await expect(page.getByText("退出成功")).toBeVisible();
  expect((await service.call("roomNow", { rid })).seats[0]?.uid).toBe(0);
  const again = await host.open(`/room/${rid}`);
  await title(again, "剧情阅读");
  await expect(again.getByText("你叫白露")).toBeVisible();
});
