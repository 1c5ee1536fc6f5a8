/*
 * Follows searches for players from both sides, with one browser page for each person. Small
 * helpers find the game's button, the start button and a named person's seat on whichever page
 * they are given. The tests cover two users who search at once, a room that calls for players, a
 * long wait and a search that must survive a reload.
 */
import type { Page } from "@playwright/test";
import { expect, test } from "../journey";

const seat = (page: Page, name: string) => page.getByRole("button", { name: /号麦/ }).filter({ hasText: name });

const king = (page: Page) => page.getByRole("button", { name: /王者荣耀.*人在玩/ });
const start = (page: Page) => page.getByRole("button", { name: "开始匹配" });

test("two users who look for the same game meet in a room, each on a seat", { tag: "@plain" }, async ({ service }) => {
  const people = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛" })];
  const pages = await Promise.all(people.map((person) => person.open()));
  await Promise.all(pages.map((page) => king(page).click()));
  await Promise.all(pages.map((page) => expect(start(page)).toBeVisible()));
  await Promise.all(pages.map((page) => start(page).click()));
  // Each page must show both names, so that two users who landed in different rooms would not
  // pass.
  for (const page of pages) {
    await expect(page).toHaveURL(/\/room\/\d+/);
    for (const name of ["阿柚", "北岛"]) await expect(seat(page, name)).toBeVisible();
  }
});

test("a room calls for players: a user who looks for the game joins, a simulated one takes a seat, and the call ends", async ({
  service,
}) => {
  const [host, guest] = [await service.person({ name: "阿哲" }), await service.person({ name: "桃桃" })];
  // The host takes seat 2 himself and then calls for two players, so the call is complete when two
  // others have sat down.
  const { rid } = await service.call("room", { owner: host.uid, name: "五排缺人", type: "king", seats: 6, mode: "lock" });
  const [room, square] = await Promise.all([host.open(`/room/${rid}`), guest.open()]);
  await room.getByRole("button", { name: "2号麦" }).click();
  await room.getByRole("button", { name: "自己上麦" }).click();
  await room.getByRole("button", { name: "征召" }).click();
  await room.getByRole("button", { name: "2", exact: true }).click();
  await room.getByRole("button", { name: "声音好听" }).click();
  await room.getByRole("button", { name: "发起征召" }).click();
  await room.getByRole("button", { name: "确定" }).click();
  await expect(room.getByText("征召中")).toBeVisible();

  await king(square).click();
  await start(square).click();
  await expect(square).toHaveURL(new RegExp(`/room/${rid}`));
  await expect(seat(room, "桃桃")).toBeVisible();
  // 桃桃 is the first of the two, so the call has to go on for one more.
  await expect(room.getByText("征召中")).toBeVisible();
  // Lets the service's simulated users act, one of whom takes the remaining place.
  await service.call("live", { ms: 3000 });
  await expect(room.getByText("征召中")).toBeHidden();
  // Empty seats have no `uid` and drop out. The host, 桃桃 and the simulated user make 3.
  expect((await service.call("roomNow", { rid })).seats.filter(({ uid }) => uid)).toHaveLength(3);

  await room.getByRole("button", { name: "征召" }).click();
  // The choice made for the first call is still pressed when the form opens again.
  await expect(room.getByRole("button", { name: "声音好听" })).toHaveAttribute("aria-pressed", "true");
});

test("a user who waits long for players is offered other rooms, and joins one", async ({ service }) => {
  const [ann, host] = [await service.person(), await service.person()];
  const { rid } = await service.call("room", { owner: host.uid, name: "大神带队", type: "chook" });
  // The first round lets in the host and the other three new people, so four are in the room that
  // will be offered.
  for (let guests = 0; guests < 4; guests++) {
    const { uid } = guests ? await service.person() : host;
    await service.call("member", { uid, rid, act: "enter" });
  }
  const page = await ann.open();
  // Answers each search with "wait", so the user keeps waiting until the page offers other rooms.
  const found = { json: { success: true, data: { wait: 1 } } };
  // Keeps the search from the service, which could find a match.
  await page.route("**/match/match*", (route) => route.fulfill(found));
  await king(page).click();
  await page.getByRole("button", { name: "点单厅" }).click();
  await expect(page.getByText("暂时没有空闲的点单房间")).toBeVisible();
  await page.getByRole("button", { name: "开黑厅" }).click();
  await expect(page.getByRole("heading", { name: "大神带队" })).toBeVisible();
});

test("a link starts no search for players, and a search that the user started goes on after a reload", async ({ service }) => {
  const ann = await service.person();
  const page = await ann.open("/matching/2");
  await expect(start(page)).toBeVisible(); // the link has not started a search
  await expect(page.getByText("正在匹配中")).toHaveCount(0);
  const asked = page.waitForResponse(/match\/match/);
  await start(page).click();
  // Waits for the whole response, as a reload during it could cut the search off before the page
  // knows of it.
  await (await asked).finished();
  await expect(page.getByText("正在匹配中")).toBeVisible();
  await page.reload();
  await expect(page.getByText("正在匹配中")).toBeVisible();

  await page.getByRole("button", { name: "停止匹配" }).click();
  await expect(page).not.toHaveURL(/matching/);
  // Opens the same link after the stop: the start button must be back, which shows that the
  // stopped search is not taken up again.
  await page.goto(new URL("/matching/2", page.url()).href);
  await expect(start(page)).toBeVisible();
});
