/*
 * Checks the home page from three sides: its list of rooms follows what happens on the service, a
 * failed load can be repeated by a tap, and a search for players ends in a fitting room. Rooms and
 * members are made by direct calls to the service, so what the page shows must have come from
 * there. The last test also goes through the login, since it begins as a guest.
 */
import { expect, test } from "../journey";

test("the home page shows rooms as they open, fill and close, and a tap enters one", async ({ service }) => {
  const [ann, host] = [await service.person(), await service.person({ name: "北岛", sex: 1 })];
  // The owner enters at once, so the room is not empty when the list shows it. The returned id
  // serves later calls and the check of the address.
  const open = async (name: string, owner: number) => {
    const { rid } = await service.call("room", { owner, name, type: "king", seats: 2 });
    await service.call("member", { uid: owner, rid, act: "enter" });
    return rid;
  };
  const first = await open("五排上分", host.uid);
  const page = await ann.open();
  // A function that gives a locator, not an element: each use searches the page again, so it stays
  // valid while cards come, move and go.
  const card = (name: string) => page.getByRole("listitem").filter({ hasText: name });
  await expect(card("五排上分")).toContainText("王者荣耀");
  await expect(card("五排上分").getByText("等人加入")).toBeVisible();

  const girls = [await service.person({ sex: 2 }), await service.person({ sex: 2 })];
  for (const { uid } of girls) await service.call("member", { uid, rid: first, act: "enter" });
  // Both have entered but one sits down. The card must still count two, so its label is about the
  // people in the room and not those on seats, while the one new sitter is enough to end "等人加入".
  await service.call("member", { uid: girls[0]?.uid ?? 0, rid: first, act: "sit" });
  const other = await open("新手局", (await service.person()).uid);
  await expect(card("新手局")).toBeVisible();
  await expect(card("五排上分").getByLabel("2位女生")).toBeVisible();
  await expect(card("五排上分").getByText("等人加入")).toBeHidden();
  await expect(page.getByRole("listitem").first()).toContainText("新手局");

  await service.call("member", { uid: host.uid, rid: first, act: "close" });
  await expect(card("五排上分")).toHaveCount(0);
  await expect(card("新手局")).toHaveCount(1);
  await card("新手局").getByRole("button").click();
  await expect(page).toHaveURL(new RegExp(`/room/${other}`));
});

test("when rooms cannot be loaded the home page says so, and a tap loads them again", async ({ service }) => {
  // The failure ends after two requests, so that the load which the tap starts can succeed.
  await service.call("fault", { path: "match/homelist", answer: 500, times: 2 });
  const page = await service.guest();
  await page.getByText("网络连接错误").click();
  const game = page.getByRole("button", { name: /王者荣耀.*人在玩/ });
  await expect(game).toBeVisible();
  await service.call("fault", { path: "match/homelist", answer: 500, times: 2 });
  await page.getByRole("tab", { name: "广场" }).click();
  await expect(page.getByRole("status")).toHaveText("网络连接错误"); // the error appears, but the loaded content stays
  await expect(game).toBeVisible();
});

test("after a login by phone code, a search for players leads into an existing room, and a stopped search does not", async ({
  service,
}) => {
  const mobile = "13700137002";
  // The account exists before the login and has this number, so the code must lead to 阿柚, whose
  // name is looked for on a seat at the end.
  const [, host] = [await service.person({ mobile, name: "阿柚" }), await service.person()];
  const { rid } = await service.call("room", { owner: host.uid, name: "海岛图 带萌新", type: "chook" });
  await service.call("member", { uid: host.uid, rid, act: "enter" });
  const page = await service.guest();
  const game = page.getByRole("button", { name: /和平精英.*人在玩/ });
  await game.click();
  await page.getByRole("button", { name: "手机号" }).click();
  await page.frameLocator("iframe").getByText("其他方式登录").click();
  await page.getByPlaceholder("输入手机号").fill(mobile);
  await page.getByRole("button", { name: "下一步" }).click();
  await expect(page.getByText(`验证码已发送至 ${mobile}`)).toBeVisible();
  // Takes the code from the service's inbox, as no real message is sent. Without one nothing is
  // typed, and the steps after it fail.
  await page.keyboard.type((await service.call("inbox", { mobile }))[0]?.code ?? "");
  // Slows one answer by half a second, so that the second click of the double click falls into the
  // time in which the first is still waiting.
  await service.call("fault", { path: "match/match", delay: 500, times: 1 });
  await game.dblclick();
  await page.getByRole("button", { name: "高手上分" }).click();
  // Begins to listen before the click, as the request could otherwise be over before anyone waits
  // for it.
  const stopped = page.waitForRequest(/match\/stop/);
  await service.call("fault", { path: "match/match", answer: "cut" });
  await page.getByRole("button", { name: "开始匹配" }).click();
  await stopped; // the client did not get the response, so it stops the search that may have begun
  await page.getByRole("button", { name: "开始匹配" }).click();
  await page.getByRole("button", { name: "停止匹配" }).click();
  await service.call("clock", { shift: 20_000 });

  await game.click();
  await expect(page.getByText("正在匹配中").last()).toBeVisible();
  await expect(page).toHaveURL(new RegExp(`/room/${rid}`));
  await expect(page.getByRole("heading", { name: "海岛图 带萌新" })).toBeVisible();
  await expect(page.getByRole("button", { name: /号麦/ }).filter({ hasText: "阿柚" })).toBeVisible();
});
