/*
 * Follows accounts through their life in the app: changing numbers and linked logins, logging in
 * by a safe number, switching, locking, sharing and closing. People and faults are set up through
 * service.call, while the user's own steps go through the page. Accounts created with the same
 * safeMobile can be switched between, which the tests on leftovers of the last account rely on.
 * Steps that need a code go through enterCode, which reads it from the simulated inbox.
 */
import type { Page } from "@playwright/test";
import { expect, goBack, type Service, test } from "../journey";

/** Requests a code for this number, and enters it. */
async function enterCode(page: Page, service: Service, mobile: string, ask = "发验证码") {
  const codes = () => service.call("inbox", { mobile });
  // The number of codes is taken before the request, because the same mobile may have received
  // some earlier. Exactly one more must arrive, and it is read from index 0, where the newest code
  // stands.
  const known = (await codes()).length;
  await page.getByRole("button", { name: ask }).click();
  await expect.poll(async () => (await codes()).length).toBe(known + 1);
  await expect(page.getByText("请求中...")).toBeHidden();
  await page.getByPlaceholder("请输入验证码").fill((await codes())[0]?.code ?? "");
}

test("a user changes his phone number with codes from the old and the new one, and links and unlinks WeChat and QQ", {
  tag: "@plain",
}, async ({ service }) => {
  const me = await service.person({ name: "阿柚", mobile: "13700000401" });
  await service.person({ name: "别人", mobile: "13700000403" });
  const page = await me.open("/accountSetting");
  await page.getByRole("button", { name: "手机号 13700000401" }).click();
  await page.getByRole("button", { name: "确定" }).click();
  await expect(page.getByLabel("原手机号")).toBeDisabled();
  await expect(page.getByPlaceholder("请输入验证码")).toBeFocused();
  await enterCode(page, service, "13700000401");
  await page.getByRole("button", { name: "下一步" }).click();
  await expect(page.getByText("验证成功，请输入新手机号")).toBeVisible();
  await expect(page.getByLabel("新手机号")).toBeFocused();
  // Another user's number is refused at the last step. The next number gets a code of its own.
  for (const mobile of ["13700000403", "13700000402"]) {
    // After the refusal the form is still at this step, so the second round simply overwrites the
    // number.
    await page.getByLabel("新手机号").fill(mobile);
    await enterCode(page, service, mobile);
    // The answer to the final request is cut once for the number that is free. The page must still
    // end up showing the new number, so a lost response may not leave the user stuck.
    if (mobile === "13700000402") await service.call("fault", { path: "account/setvalidbind", answer: "cut", times: 1 });
    await page.getByRole("button", { name: "下一步" }).click();
    if (mobile === "13700000403") await expect(page.getByText("该手机号已绑定其他账号")).toBeVisible();
  }
  await expect(page.getByRole("button", { name: "手机号 13700000402" })).toBeVisible();

  await page.getByRole("button", { name: "微信" }).click();
  await page.frameLocator("dialog iframe").getByText("同意").click();
  await expect(page.getByText("绑定成功了")).toBeVisible();
  // The simulated app gives the linked account a name ending in digits, so the pattern tells a
  // linked row from the plain "微信" button used before.
  await page.getByRole("button", { name: /微信用户\d+/ }).click();
  await page.getByRole("button", { name: "确定" }).click();
  await expect(page.getByText("解绑成功!")).toBeVisible();
  await expect(page.getByText(/微信用户\d+/)).toBeHidden();

  // A double tap opens one app only.
  await page.getByRole("button", { name: "QQ" }).dblclick();
  await expect(page.locator("dialog iframe")).toHaveCount(1);
  await page.frameLocator("dialog iframe").getByText("同意").click();
  await page.getByRole("button", { name: /QQ用户\d+/ }).click();
  await page.getByRole("button", { name: "确定" }).click();
  await expect(page.getByText(/QQ用户\d+/)).toBeHidden();
});

test("a user logs in to each of his accounts by their safe number, and a new account goes on with its profile", async ({
  service,
}) => {
  const safeMobile = "13700000411";
  await service.person({ name: "桃桃乌龙", safeMobile });
  // Both accounts share the safe number, which makes the app offer a choice. The one with role 0
  // is the new account whose login leads on to the profile page.
  await service.person({ name: "新来的", role: 0, safeMobile });
  const page = await service.guest();
  await page.getByRole("tab", { name: "我的" }).click();
  await page.getByRole("button", { name: "登录遇到问题" }).click();
  await page.getByRole("button", { name: "登录安全手机号" }).click();
  const mobile = page.getByPlaceholder("请输入手机号");
  // Seven digits are too few for a phone number, so this must be refused before any code is
  // requested.
  await mobile.fill("1370000");
  await mobile.press("Enter");
  await expect(page.getByText("错误的手机号码")).toBeVisible();
  await mobile.fill(safeMobile);
  await enterCode(page, service, safeMobile);
  await page.getByRole("button", { name: "下一步" }).click();
  await page.getByRole("button", { name: "桃桃乌龙" }).click();
  await expect(page.getByText("账号登录成功")).toBeVisible();
  await expect(page.getByRole("heading", { name: "桃桃乌龙" })).toBeVisible();
  await expect(page.getByText("选择账号")).toHaveCount(0);

  // If the service refuses to switch accounts, the app asks for the safe number of the chosen one.
  await service.call("fault", { path: "account/smallaccountlogin", answer: 500, times: 1 });
  await page.getByRole("button", { name: "设置" }).click();
  await page.getByRole("button", { name: "新来的" }).click();
  await page.getByPlaceholder("请输入手机号").fill(safeMobile);
  await enterCode(page, service, safeMobile);
  // Without `exact`, the name would also match other buttons that merely contain "登录".
  await page.getByRole("button", { name: "登录", exact: true }).click();
  await expect(page.getByRole("heading", { name: "头像与昵称" })).toBeVisible();
  await expect(page.getByPlaceholder("请输入手机号")).toHaveCount(0);
});

test("the next account on a phone finds nothing of the last one", async ({ service }) => {
  const [safeMobile, friend] = ["13700000431", await service.person({ name: "老朋友" })];
  // This account gets money, a verified identity, a friend and a private message, so that each has
  // something that could wrongly show up for the next account.
  const me = await service.person({ name: "甲", safeMobile, money: 5000, role: 3, idcard: 3, mobile: "13700000432" });
  await service.person({ name: "乙", safeMobile, role: 3 });
  const { rid } = await service.call("room", { owner: friend.uid, name: "老地方" });
  await service.call("relation", { uid: me.uid, act: "befriend", to: friend.uid });
  const page = await me.open(`/room/${rid}`);
  await service.call("message", { from: friend.uid, to: me.uid, content: "只给甲看" });
  await page.getByRole("button", { name: "返回" }).click();
  const room = page.getByText("老地方").last();
  await expect(room).toBeVisible();
  await page.getByRole("tab", { name: "聊天" }).click();
  await expect(page.getByText("只给甲看")).toBeVisible();

  await page.getByRole("tab", { name: "我的" }).click();
  await page.getByRole("button", { name: "设置" }).click();
  await page.getByRole("button", { name: "乙" }).click();
  await expect(page.getByText("账号切换成功")).toBeVisible();
  // The switch must also take the user out of the room: its name disappears from the page, and the
  // service lists no visitors any more.
  await expect(room).toBeHidden();
  await expect.poll(async () => (await service.call("roomNow", { rid })).visitors).toEqual([]);
  await page.getByRole("tab", { name: "聊天" }).click();
  await expect(page.getByText("还没有消息")).toBeVisible();
  await page.getByRole("tab", { name: "我的" }).click();
  await page.getByRole("button", { name: "钱包" }).click();
  // The first account's 5000 would read "50.00" in the wallet.
  await expect(page.getByText("50.00")).toBeHidden();
  await page.getByRole("button", { name: "返回" }).click();

  // Unlike the last account, this one has not verified its identity.
  await page.getByRole("button", { name: "设置" }).click();
  const invitations = page.getByRole("switch", { name: "开启邀约" });
  // The switch starts on, so the first click turns it off without a question. Turning it on again
  // is what requires the identity.
  await invitations.click();
  await expect(invitations).not.toBeChecked();
  await invitations.click();
  await expect(page.getByText("需要设置身份认证信息才能开启邀约")).toBeVisible();
});

test("the next user of a phone app cannot read the last account's chats, however slow his connection is", {
  tag: "@native",
}, async ({ service, native }) => {
  const safeMobile = "13700000441";
  const [me, next] = [
    await service.person({ name: "甲", safeMobile }),
    await service.person({ name: "乙", safeMobile, role: 3 }),
  ];
  const friend = await service.person({ name: "老朋友" });
  for (const { uid } of [me, next]) await service.call("relation", { uid, act: "befriend", to: friend.uid });
  await service.call("message", { from: friend.uid, to: me.uid, content: "只给甲看" });
  const page = await me.open();
  let letThrough = () => {};
  // The executor runs at once, so `letThrough` is the real resolver before anything can call it.
  // The empty function above merely gives the variable a value until then.
  const open = new Promise<void>((done) => (letThrough = done));
  const slow = /\/im$/;
  await page.getByRole("tab", { name: "聊天" }).click();
  await expect(page.getByText("只给甲看")).toBeVisible();

  const content = { name: "sync", data: JSON.stringify({ uid: me.uid, _money: { money: 7 } }) };
  // A sent time one minute ahead makes this message newer than the others in the test, so it
  // cannot be passed over as old. Its content names the first account's uid.
  const late = { objectName: "RC:CmdMsg", senderUserId: "100000000", sentTime: Date.now() + 60_000, content };
  // The route applies to sockets opened from now on. The first account's chat therefore loads
  // normally, and the connection made after the switch is the one held back.
  await page.routeWebSocket(slow, (line) => {
    const wire = line.connectToServer();
    // Simulates an engine that still reports messages of the last account.
    if (native) line.send(JSON.stringify({ log: [{ seq: 1, message: late }] }));
    // With this handler set, the page's messages are no longer forwarded by themselves: each waits
    // for `open`. What the server sends still passes straight to the page.
    line.onMessage((words) => void open.then(() => wire.send(words)));
  });
  await page.getByRole("tab", { name: "我的" }).click();
  await page.getByRole("button", { name: "设置" }).click();
  await page.getByRole("button", { name: "乙" }).click();
  await expect(page.getByText("账号切换成功")).toBeVisible();
  await service.call("message", { from: friend.uid, to: next.uid, content: "只给乙看" });
  await page.getByRole("tab", { name: /聊天/ }).click();
  // Only a browser's engine can tell whose messages it receives.
  await expect(page.getByText(native ? "服务器连接失败" : "只给乙看")).toBeVisible();
  // The old message is looked for twice: while the connection is held back, when stored data could
  // show through, and again after it has caught up.
  await expect(page.getByText("只给甲看")).toHaveCount(0);
  letThrough();
  await expect(page.getByText("只给乙看")).toBeVisible();
  await expect(page.getByText("只给甲看")).toHaveCount(0);
});

test("a user closes his account once the staff agrees, which also ends his login", { tag: "@plain" }, async ({ service }) => {
  const mobile = "13700000421";
  const me = await service.person({ name: "要走的人", mobile, idcard: 3, openedAt: 0 });
  const page = await me.open("/cancellation");
  await page.getByRole("button", { name: "申请注销账号" }).click();
  // The button for the code has another label on this page, hence the last argument.
  await enterCode(page, service, mobile, "获取验证码");
  await page.getByRole("button", { name: "下一步" }).click();
  await expect(page.getByText("请等待工作人员审核")).toBeVisible();

  await service.call("rule", { uid: me.uid, act: "approve" });
  // The approval is given behind the page's back, so the reload makes it ask for the current
  // state.
  await page.reload();
  await page.getByRole("button", { name: "注销账号" }).click();
  // The confirmation has a button of the same name as the one that opened it, and comes later in
  // the document.
  await page.getByRole("button", { name: "注销账号" }).last().click();
  await expect(page.getByText("注销成功")).toBeVisible();
  // Accepts the start page with or without a query, but no deeper path.
  await expect(page).toHaveURL(/localhost:\d+\/(\?|$)/);
  const everybody = await service.call("people", {});
  // The closed account stays in the list of people under its uid, with its number emptied and its
  // name replaced.
  expect(everybody.find(({ uid }) => uid === me.uid)).toMatchObject({ mobile: "", name: "已注销用户" });
  await page.getByRole("tab", { name: "我的" }).click();
  await expect(page.getByText("选择登录方式")).toBeVisible();
});

test("only its owner opens the app's lock or switches it off", async ({ service }) => {
  const me = await service.person({ name: "阿柚" });
  const page = await me.open("/accountSetting?platform=ios");
  // The virtual authenticator is controlled through Chrome's DevTools protocol, so this test needs
  // a Chromium browser.
  const cdp = await page.context().newCDPSession(page);
  await cdp.send("WebAuthn.enable");
  const options = { protocol: "ctap2", transport: "internal", hasResidentKey: true, hasUserVerification: true } as const;
  const { authenticatorId } = await cdp.send("WebAuthn.addVirtualAuthenticator", {
    options: { ...options, isUserVerified: true, automaticPresenceSimulation: true },
  });
  const show = (isUserVerified: boolean) => cdp.send("WebAuthn.setUserVerified", { authenticatorId, isUserVerified });
  await expect(page.getByText("安全手机号")).toBeVisible();
  // The authenticator was added after the page had loaded, so the page starts again with it in
  // place.
  await page.reload();
  const lock = page.getByRole("switch", { name: "指纹登录" });
  await lock.click();
  await expect(lock).toBeChecked();
  // From here the verification fails as it would for a stranger, so the lock must stay on. The
  // setting outlasts the next reload, which is why the cover then offers a retry instead of
  // opening.
  await show(false);
  await lock.click();
  await expect(page.getByText("验证失败，无法更改")).toBeVisible();
  await expect(lock).toBeChecked();

  await page.reload();
  const cover = page.getByRole("dialog", { name: "已锁定" });
  await expect(page.getByRole("button", { name: "重试" })).toBeVisible();
  await page.keyboard.press("Tab"); // the Tab key must not reach the page below
  await expect(page.getByRole("button", { name: "重试" })).toBeFocused();
  await show(true);
  await page.getByRole("button", { name: "重试" }).click();
  await expect(lock).toBeVisible();
  await expect(cover).toBeHidden();
});

test("a user sends his card to a friend in another app, where it leads back to him", async ({ service }) => {
  // Markup in the name must appear as plain text in the other app and on the linked page.
  const me = await service.person({ name: "<b>阿柚</b>" });
  const page = await me.open();
  await page.getByRole("tab", { name: "我的" }).click();
  await page.getByRole("button", { name: "分享" }).click();
  await page.getByRole("button", { name: "微信", exact: true }).dblclick();
  const app = page.frameLocator("dialog iframe");
  await expect(app.getByText("<b>阿柚</b>")).toBeVisible();
  // The card's fields are read from the frame's address while the simulated app is still open; its
  // `url` is what the friend follows below.
  const card = new URL((await page.locator("dialog iframe").getAttribute("src")) ?? "").searchParams;
  await app.getByRole("button", { name: "发送" }).click();
  const other = page.getByRole("button", { name: "QQ空间" });
  await other.click();
  // Going back before the app has appeared could close the share sheet instead.
  await app.getByRole("button", { name: "发送" }).waitFor();
  await goBack(page); // closes the simulated app, but not the share sheet
  await expect(page.locator("dialog")).toHaveCount(0);
  await expect(other).toBeVisible();

  // The friend is a guest without a login, so the link has to work for people who have no account.
  const friend = await service.guest();
  await friend.goto(card.get("url") ?? "");
  await expect(friend.getByRole("heading", { name: "<b>阿柚</b>" })).toBeVisible();
  await friend.getByRole("link", { name: "打开 Quorin" }).click();
  await expect(friend).toHaveURL(new RegExp(`/image/${me.uid}$`));
});
