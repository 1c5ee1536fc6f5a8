/*
 * Sends a gift in one browser and watches the rankings in another, then checks how the room list
 * scrolls. The rankings lie side by side as sections, which `list` picks by their place from 0.
 * What one user does reaches the other's page only after `look` has opened the rankings anew. Both
 * tests enter rooms by direct calls first, so that there is something to rank or list.
 */
import type { Page } from "@playwright/test";
import { expect, test } from "../journey";

/** The ranking at this place, counted from the left. */
const list = (page: Page, place: number) => page.getByRole("main").locator("section").nth(place);

test("a gift in a room moves the rankings, and a user who hides is no longer seen there by others", async ({ service }) => {
  const [host, ann, ben] = [
    await service.person({ name: "榜上阿柚" }),
    await service.person({ name: "榜上安安", money: 100_000, title: 2 }),
    await service.person(),
  ];
  const { rid } = await service.call("room", { owner: host.uid, name: "榜上有名" });
  await service.call("member", { rid, uid: host.uid, act: "enter" });
  await service.call("member", { rid, uid: host.uid, act: "sit", position: 0 });
  const page = await ben.open();
  await page.getByRole("tab", { name: "发现" }).tap();
  await page.getByRole("button", { name: "排行榜" }).tap();
  await page.getByRole("tab", { name: "周星" }).tap();
  // Takes the name of the gift from the page, the third tab of the fourth ranking, so the test
  // does not depend on which gift counts at present.
  const star = (await list(page, 3).getByRole("tab").nth(2).textContent()) ?? "";

  const hers = await ann.open(`/room/${rid}?gallery`);
  await hers.getByRole("button", { name: "送礼物" }).tap();
  const sheet = hers.getByRole("dialog").filter({ hasText: "背包" });
  await sheet.getByRole("button", { name: star }).tap();
  await sheet.getByRole("button", { name: "赠送" }).tap();
  await expect(sheet).toBeHidden();

  await hers.evaluate(() => void gallery.getManager("rank").showRank("star"));
  await hers.getByRole("tab", { name: "贡献榜" }).tap();
  await expect(hers.getByText("送出 1个")).toBeVisible();
  await hers.getByRole("tab", { name: "守护" }).tap();
  // The sender's name comes before the receiver's in one entry. The same filter serves to find the
  // pair and, later, to find it gone.
  const pair = { hasText: /榜上安安.*榜上阿柚/ };
  await expect(list(hers, 2).getByRole("article").filter(pair)).toBeVisible();

  // Leaves the rankings and opens them again, so that they are loaded anew. The heading must be
  // gone first, or the next tap could hit the page that is closing.
  const look = async () => {
    await page.getByRole("button", { name: "返回" }).tap();
    await expect(page.getByRole("heading", { name: "排行榜" })).toHaveCount(0);
    await page.getByRole("button", { name: "排行榜" }).tap();
    await page.getByRole("tab", { name: "守护" }).tap();
    // Waits for a loaded entry. Without it, a check that the pair is missing would pass on a list
    // that is still empty.
    await list(page, 2).getByRole("button").first().waitFor();
  };
  await look();
  await expect(list(page, 2).getByRole("article").filter(pair)).toBeVisible();
  const hide = list(hers, 2).getByRole("switch", { name: "在本榜单中隐身" });
  await service.call("fault", { path: "room/topset", answer: "cut", times: 1 }); // only the response gets lost
  await hide.tap();
  // The switch must stay on although the answer was lost, since the service has carried out the
  // change.
  await expect(hide).toBeChecked();
  await look();
  await expect(list(page, 2).getByRole("article").filter(pair)).toHaveCount(0);

  await page.setViewportSize({ width: 673, height: 841 }); // a folding phone opens, and the marker stays below its tab
  // Measures how far the centre of the marker, the last child beside the tabs, is from the centre
  // of the tab. A tab from 100 to 160 and a marker from 120 to 140 both have their centre at 130,
  // which gives 0.
  const aside = () =>
    page.getByRole("tab", { name: "守护" }).evaluate((tab) => {
      const centre = (of?: Element | null) => (of ? of.getBoundingClientRect().left + of.getBoundingClientRect().width / 2 : 0);
      return Math.abs(centre(tab) - centre(tab.parentElement?.lastElementChild));
    });
  // Asks repeatedly, because the marker may need time to move. Less than one pixel leaves room for
  // rounding.
  await expect.poll(aside).toBeLessThan(1);

  await page.getByRole("tab", { name: "真爱" }).tap();
  await page.getByRole("button", { name: "榜上有名" }).tap();
  await expect(page.getByRole("heading", { name: "榜上有名" })).toBeVisible();
});

test("the leaders above the rooms scroll away, even if the list is short, and are back in the next tab", async ({ service }) => {
  // The hosts are made at the same time, so their order in the array need not follow their uids.
  const hosts = await Promise.all(Array.from({ length: 9 }, () => service.person()));
  for (const { uid } of hosts) {
    const { rid } = await service.call("room", { owner: uid, types: "radio", name: `电台${uid}` });
    await service.call("member", { rid, uid, act: "enter" });
  }
  const page = await (await service.person()).open("/?gallery");
  await page.evaluate(() => void gallery.getManager("rank").showRoomList());
  const leaders = page.getByRole("button", { name: "真爱榜" });
  await expect(leaders).toBeInViewport();
  await page.getByRole("tab", { name: "电台" }).tap();
  const radios = list(page, 1);
  // The room with the highest uid is the one expected at the end of the list.
  const last = radios.getByRole("button", { name: `电台${Math.max(...hosts.map(({ uid }) => uid))}` });
  await expect(radios.getByRole("button", { name: /电台\d/ }).first()).toBeInViewport({ ratio: 1 });
  // Partly hidden at most: the rooms do not all fit below the leaders, though the list is short.
  await expect(last).not.toBeInViewport({ ratio: 1 });
  // 9999 is more than the list can scroll, so the browser stops at its end.
  await radios.evaluate((page) => page.querySelector("[class*=list]")?.scrollTo({ top: 9999 }));
  await expect(last).toBeInViewport({ ratio: 0.95 });
  await expect(leaders).not.toBeInViewport({ ratio: 1 });
  await page.getByRole("tab", { name: "点单" }).tap();
  // The other list was left at its end. The leaders must be back in full without any scrolling
  // here.
  await expect(leaders).toBeInViewport({ ratio: 1 });
  await leaders.tap();
  await expect(page.getByRole("heading", { name: "排行榜" })).toBeVisible();
});
