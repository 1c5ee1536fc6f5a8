import { expect, goBack, test } from "../journey";

test("a user who is logged in sees his name after a start, and new messages and fans on the chat tab", async ({ service }) => {
  const [ann, fan, late] = [
    await service.person({ name: "阿柚" }),
    await service.person(),
    await service.person({ name: "小满" }),
  ];
  await service.call("relation", { uid: fan.uid, act: "follow", to: ann.uid });
  const page = await ann.open();
  const chat = page.getByRole("tab", { name: "聊天" });
  await expect(page.getByRole("tab", { name: "广场" })).toBeFocused();
  await page.keyboard.press("Tab");
  await expect(chat).toBeFocused(); // the tabs come before the rooms in the focus order
  await page.getByRole("tab", { name: "我的" }).click();
  await expect(page.getByRole("heading", { name: "阿柚" })).toBeVisible();
  await page.reload(); // phones reload a page that was in the background for long
  await expect(page.getByRole("heading", { name: "阿柚" })).toBeVisible();

  await service.call("message", { from: fan.uid, to: ann.uid, content: "在吗" });
  await expect(chat).toHaveText("1");
  await chat.click();
  const tip = page.getByText("有新的好友关注你哦～");
  await tip.click();
  await expect(page.getByRole("tab", { name: "粉丝" })).toHaveAttribute("aria-selected", "true");
  await expect(page.getByRole("article").first()).toBeVisible(); // only fans that were shown count as seen
  await expect(tip).toBeHidden();
  const news = page.waitForResponse(/hasMessageRedpoint/);
  await chat.click();
  await (await news).finished();
  await expect(tip).toBeHidden();
  await page.getByRole("tab", { name: "消息" }).click();
  await service.call("relation", { uid: late.uid, act: "follow", to: ann.uid });
  await expect(async () => {
    await chat.click(); // the tip appears only after a tap, because it moves the rows
    await expect(tip).toBeVisible({ timeout: 500 });
  }).toPass();
  await tip.click();
  await expect(page.getByRole("article").filter({ hasText: "小满" }).getByLabel("1条未读")).toBeVisible();

  await ann.open(); // logs in on another phone
  await expect(page.getByText("此设备已下线")).toBeVisible();
  await page.getByRole("button", { name: "重新登录" }).click();
  await expect(page.getByRole("heading", { name: "选择登录方式" })).toBeVisible();
});

test("without a login, the chat and profile tabs lead to the login, and a user who closes it sees the welcome gift once", async ({
  service,
}) => {
  const page = await service.guest();
  const pack = page.getByRole("dialog").filter({ hasText: "新用户注册立享：399元大礼包" });
  for (const name of ["聊天", "我的"]) {
    await page.getByRole("tab", { name }).click();
    await expect(page.getByRole("heading", { name: "选择登录方式" })).toBeVisible();
    await goBack(page);
    if (name === "聊天") await pack.getByRole("button", { name: "关闭" }).click();
    await expect(page.getByRole("heading", { name: "选择登录方式" })).toHaveCount(0); // the login sheet has closed
    await expect(page.getByRole("tab", { name: "广场" })).toHaveAttribute("aria-selected", "true");
  }
  await expect(pack).toHaveCount(0);
});

test("a tab that could not load without a connection loads when it is back", async ({ service }) => {
  const page = await (await service.person({ name: "阿柚" })).open();
  const mine = page.getByRole("tab", { name: "我的" });
  await mine.waitFor();
  await page.context().setOffline(true);
  await mine.click();
  await expect(page.getByText("当前网络不可用，请重试")).toBeVisible();
  await page.getByText("点击重试").click();
  await expect(page.getByText("当前网络不可用，请重试")).toBeVisible();
  await page.context().setOffline(false);
  await expect(page.getByRole("heading", { name: "阿柚" })).toBeVisible();
});

test("a page whose style or code was broken opens at the second try, and broken code is no lost connection", async ({
  service,
}) => {
  const page = await service.guest();
  await page.route("**/assets/HelpScreen-*.css", (route) => route.abort(), { times: 1 });
  await page.goto(`${service.address}/help`);
  await expect(page.getByText("页面打不开，请检查网络")).toBeVisible();
  await page.getByRole("button", { name: "重试" }).click();
  await expect(page.getByRole("heading", { name: "帮助", exact: true })).toBeVisible();

  const broken = { contentType: "text/javascript", body: "undefined.uid" };
  await page.route("**/assets/HelpScreen-*.js", (route) => route.fulfill(broken));
  await page.reload();
  await expect(page.getByText("出错了，页面无法显示")).toBeVisible();
  await page.unroute("**/assets/HelpScreen-*.js");
  await page.getByRole("button", { name: "重试" }).click();
  await expect(page.getByRole("heading", { name: "帮助", exact: true })).toBeVisible();
});

test("at the very first start no tab moves under a finger", async ({ service }) => {
  await service.call("fault", { path: "home/friendnew", delay: 1500 }); // the response decides whether the discovery tab is shown
  const page = await service.guest();
  const mine = page.getByRole("tab", { name: "我的" });
  await mine.waitFor();
  const place = await mine.boundingBox();
  await expect(page.getByRole("tab", { name: "发现" })).toBeVisible();
  await expect.poll(() => mine.boundingBox()).toEqual(place);

  await page.setViewportSize({ width: 768, height: 1024 }); // a tablet, without a drawn phone around the app
  await expect.poll(() => page.getByRole("tablist").boundingBox()).toEqual({ x: 84, y: 974, width: 600, height: 50 });
});
