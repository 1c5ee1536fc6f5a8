import { expect, test } from "../journey";

test("two users in a room see each other take a seat, write and leave", async ({ service }) => {
  const [ann, ben] = await Promise.all([service.person({ name: "阿柚" }), service.person({ name: "北岛" })]);
  const { rid } = await service.call("room", { owner: ann.uid, name: "深夜食堂" });
  const [annPage, benPage] = await Promise.all([ann.open(`/room/${rid}`), ben.open(`/room/${rid}`)]);
  await expect(annPage.getByLabel("2人在线")).toBeVisible();

  await benPage.getByRole("button", { name: "3号麦" }).click();
  await expect(annPage.getByRole("button", { name: "3号麦" })).toContainText("北岛");

  // The fake microphone plays a tone, so the seat shows that its user speaks.
  await expect(annPage.locator("[data-speaks=true]")).toContainText("北岛");

  await annPage.getByRole("button", { name: "发言" }).click();
  await annPage.getByPlaceholder("说点什么...").fill("欢迎欢迎");
  await annPage.keyboard.press("Enter");
  await expect(benPage.getByRole("log")).toContainText("阿柚：欢迎欢迎");

  await benPage.getByRole("button", { name: "返回" }).click();
  await benPage.getByRole("button", { name: "离开房间" }).click();
  await expect(annPage.getByLabel("1人在线")).toBeVisible();
  await expect(annPage.getByRole("button", { name: "3号麦" })).not.toContainText("北岛");
  expect((await service.call("roomNow", { rid })).visitors).toEqual([ann.uid]);
});

test("a room shows at once what its card knew, and a user who taps a seat while it loads gets it", async ({ service }) => {
  const [host, ann] = [await service.person({ name: "阿柚" }), await service.person({ name: "安安" })];
  const { rid } = await service.call("room", { owner: host.uid, name: "晚风电台" });
  const page = await ann.open("/?gallery");
  let answer = () => {};
  const held = new Promise<void>((done) => (answer = done));
  await page.route("**/room/config/**", (route) => route.abort(), { times: 1 });
  await page.evaluate((rid) => {
    const card = { name: "晚风电台", icon: "", host: "阿柚", online: 1286 };
    void gallery.getManager("room").openChatRoomScreenShow(rid, card);
  }, rid);
  await expect(page.getByRole("heading", { name: "晚风电台" })).toBeVisible();
  await page.route("**/room/config/**", (route) => held.then(() => route.continue()));
  await page.getByRole("button", { name: "点击重试" }).tap();
  await expect(page.getByRole("progressbar", { name: "正在进入房间" })).toBeVisible();
  await page.locator("ol [data-later]").nth(2).tap();
  answer();
  await expect(page.getByRole("button", { name: "3号麦" })).toContainText("安安");
});
