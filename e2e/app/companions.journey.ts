/*
 * Checks two ways to find other people: the lists of game companions with their filter, and the
 * search for strangers by city and age. Besides the screen, the tests watch the page's requests,
 * because some mistakes show only there, such as a person reported twice as seen, a list fetched
 * twice, or the wrong city sent.
 */
import { expect, test } from "../journey";

test("a user finds companions of a game, filters them, and joins one in her room", async ({ service }) => {
  const [me, host] = [await service.person(), await service.person()];
  const { rid } = await service.call("room", { owner: host.uid, name: "等你来" });
  // Simulated people's skills depend on their uid. Among 30 of them, some offer the game.
  const facts = { simulated: true, role: 3, sex: 2 } as const;
  const friends = await Promise.all(Array.from({ length: 30 }, () => service.person(facts)));
  // Only twelve of the thirty are in the room, so the list can hold rows with a room button and
  // rows without one.
  for (const { uid } of friends.slice(0, 12)) await service.call("member", { uid, rid, act: "enter" });
  const page = await me.open();
  const exposed: number[] = [];
  page.on("request", (request) => {
    const data = new URLSearchParams(request.postData() ?? "").get("data");
    // Collects the uid of each person whom the app reports as seen. One request can carry several
    // people.
    if (data?.includes("exposure_")) exposed.push(...JSON.parse(data).user.map(({ uid }: { uid: number }) => uid));
  });

  await page.getByRole("tab", { name: "发现" }).tap();
  await page.getByRole("button", { name: "游戏大神" }).tap();
  const people = page.getByRole("article");
  await expect(people.first()).toContainText(/￥\d+\/局/);
  const last = page.getByRole("tab", { name: "情感电台" });
  // Only scrolls and does not tap, so the selection has to follow the scrolling.
  await last.scrollIntoViewIfNeeded();
  await expect(last).toHaveAttribute("aria-selected", "true");
  await expect(people.first()).toContainText(/￥\d+\/半小时/);
  await page.getByRole("tab", { name: "和平精英" }).tap();
  await expect(people.first()).toContainText(/￥\d+\/局/);

  // Scrolls down to the next page's rows, and up again.
  exposed.length = 0;
  // Starts to wait before the scroll, because a quick response could otherwise arrive unnoticed.
  const nextPage = page.waitForResponse(/rank=multiple&page=2/);
  const list = page.locator("main").last().locator("section").first();
  const scroll = (way: number) =>
    list.evaluate((section, way) => {
      // Takes the first div whose content is more than 100 pixels taller than itself, which passes
      // over boxes that barely overflow.
      const scroller = [...section.querySelectorAll("div")].find((div) => div.scrollHeight > div.clientHeight + 100);
      scroller?.scrollBy(0, way);
    }, way);
  await scroll(1600);
  await nextPage;
  await scroll(600);
  // Undoes both scrolls, as 1600 + 600 = 2200. Rows seen before come into sight again and must not
  // be reported a second time.
  await scroll(-2200);
  await expect.poll(() => exposed.length).toBeGreaterThan(5); // rows in sight are reported together

  const lists: string[] = [];
  page.on("request", (request) => void (request.url().includes("/home/list?sex=1&") && lists.push(request.url())));
  await page.getByRole("tab", { name: "筛选" }).tap();
  await page.getByRole("button", { name: "男", exact: true }).tap();
  await page.getByRole("button", { name: "提交" }).tap();
  await expect(page.getByRole("button", { name: "提交" })).toHaveCount(0);
  const chosen = page.locator("section").last(); // the results below the last tab
  const inRoom = page.getByRole("button", { name: /的房间$/ });
  // Waits for a row or for the empty notice. Without this, the count of 0 below would also hold
  // while the list is still loading.
  await expect(chosen.getByRole("article").or(chosen.getByText("未找到")).first()).toBeVisible();
  // Everyone whom the test put into the room has `sex: 2`, so none of them may appear among the
  // men.
  await expect(chosen.getByRole("article").filter({ has: inRoom })).toHaveCount(0);
  expect(lists).toHaveLength(1);
  await page.getByRole("tab", { name: "筛选" }).tap();
  await page.getByRole("button", { name: "女", exact: true }).tap();
  await page.getByRole("button", { name: "提交" }).tap();
  await chosen
    .getByRole("article")
    .filter({ has: inRoom })
    .first()
    .tap({ position: { x: 200, y: 20 } });
  await expect(page.getByText("等你来").last()).toBeVisible();
  await expect.poll(async () => (await service.call("roomNow", { rid })).visitors).toContain(me.uid);
  // Covers the reports since the list was emptied above: a repeated uid would make the set smaller
  // than the array.
  expect(new Set(exposed).size).toBe(exposed.length);
});

test("a search for strangers uses the city on the screen, not the one where the phone is", async ({ service }) => {
  const page = await (await service.person()).open();
  // Puts the phone in Beijing, so that it differs from the city chosen below and a mix-up would
  // show.
  await page.context().setGeolocation({ longitude: 116.4, latitude: 39.9 });
  await page.context().grantPermissions(["geolocation"]);
  await page.getByRole("tab", { name: "聊天" }).first().tap();
  await page.getByRole("button", { name: "选择操作" }).tap();
  await page.getByRole("button", { name: "添加好友" }).last().tap();
  await page.getByRole("button", { name: "按条件查找陌生人" }).tap();
  const city = page.getByRole("button", { name: "地理位置" });
  await city.tap();
  await page.getByRole("button", { name: "深圳" }).tap();
  await city.tap();
  await expect(page.getByRole("status")).toHaveText("(已定位到北京)");
  await page.getByRole("button", { name: "返回" }).last().tap();
  await expect(city).toContainText("深圳");

  // Drags both thumbs of the slider to its end, then one of them back.
  const ages = page.getByRole("group", { name: "年龄" });
  const thumbs = ages.getByRole("slider");
  const width = (await thumbs.first().boundingBox())?.width ?? 0;
  // Keeps 12 pixels away from both ends of the track: at a width of 324, the shares 0, 0.5 and 1
  // give x = 12, 162 and 312.
  const at = (share: number) => ({ x: share * (width - 24) + 12, y: 22 });
  // Both positions are measured on the last slider, whichever thumb is meant to move. `force`
  // skips Playwright's check that nothing else covers the spot.
  const drag = (from: number, to: number) =>
    thumbs.last().dragTo(thumbs.last(), { sourcePosition: at(from), targetPosition: at(to), force: true });
  await drag(0, 1);
  await expect(ages).toContainText("60岁60岁");
  // Both thumbs lie at 60 now, and the lower one has to come back. Halfway between 18 and 60 is 18
  // + 42 / 2 = 39.
  await drag(1, 0.5);
  await expect(ages).toContainText("39岁60岁");
  await drag(0.5, 0);
  await expect(ages).toContainText("18岁60岁");

  const answer = page.waitForRequest(/strangerlistnew/);
  await page.getByRole("button", { name: "查找", exact: true }).tap();
  const asked = new URLSearchParams((await answer).postData() ?? "");
  // The `agemin` of 18 comes from the last drag, so the request must carry the slider's final
  // position and not one in between.
  expect(["cityCode", "city", "cid", "agemin"].map((name) => asked.get(name))).toEqual(["755", "city", "[0]", "18"]);
  await expect(page.getByRole("article").first()).toContainText("深圳");
});
