/*
 * Covers the settings: switching accounts, the switches and the blacklist, and how the pages
 * behave when a request fails. Faults are ordered just before the step that should meet them, and
 * their `times` limit how long they last. Where a test loads a page anew, it does so to drop what
 * the old page held in memory.
 */
import { fingerOn } from "../finger";
import { expect, test } from "../journey";

test("a user switches to his other account in the settings, and logs out", async ({ service }) => {
  const safeMobile = "13700000101";
  const me = await service.person({ name: "桃桃乌龙", safeMobile, money: 5000 });
  await service.person({ name: "小兔几", safeMobile });
  // This account has a different owner, so it must not be offered among the user's own.
  await service.person({ name: "别人家的" });
  const page = await me.open();
  const enter = async () => {
    await page.getByRole("tab", { name: "我的" }).click();
    await page.getByRole("button", { name: "设置" }).click();
  };
  await enter();
  await expect(page.getByText("当前账号")).toBeVisible();
  await expect(page.getByText("别人家的")).toBeHidden();
  await page.getByRole("button", { name: "小兔几" }).click();
  await expect(page.getByText("账号切换成功")).toBeVisible();

  await enter();
  // The label must have moved to the row of the account switched to, not merely be somewhere on
  // the page.
  await expect(page.getByRole("article").filter({ hasText: "小兔几" })).toContainText("当前账号");
  await page.getByRole("button", { name: "退出登录" }).click();
  await page.getByRole("tab", { name: "我的" }).click();
  await expect(page.getByText("选择登录方式")).toBeVisible();
});

test("a user's switches in the settings move once the service agrees, and he removes people from his blacklist", {
  tag: "@plain",
}, async ({ service }) => {
  const me = await service.person({ name: "阿柚", role: 3 });
  // Two blocked people are needed, so that one row can move up when the other is removed.
  for (const name of ["小烦人", "烦人精"])
    await service.call("relation", { uid: me.uid, act: "block", to: (await service.person({ name })).uid });
  const page = await me.open("/setting");
  const quiet = page.getByRole("switch", { name: "消息防打扰" });
  await expect(quiet).toHaveAccessibleDescription("不再接收陌生人消息");
  await quiet.click();
  await expect(page.getByText("设置成功!")).toBeVisible();
  await service.call("fault", { path: "account/closeboxreceive", answer: "cut", times: 1 });
  await page.getByRole("switch", { name: "不掉落箱子" }).click(); // the change was made, though its response got lost
  await expect(page.getByRole("switch", { name: "不掉落箱子" })).toBeChecked();
  // Switching invitations off works at once, while switching them on leads to the identity page.
  // It therefore stays off, as the reloaded page shows below.
  await page.getByRole("switch", { name: "开启邀约" }).click();
  await expect(page.getByRole("switch", { name: "开启邀约" })).not.toBeChecked();
  await page.getByRole("switch", { name: "开启邀约" }).click();
  await page.getByRole("button", { name: "确定" }).click();
  await expect(page.getByRole("heading", { name: "身份认证" })).toBeVisible();
  // From now on the page has only the settings stored on the phone.
  await service.call("fault", { path: "account/sync", answer: 500, times: 9 });
  await page.goto(`${service.address}/setting`);
  // Both values differ from those at the start of the test, so they cannot be mere defaults: they
  // come from what the phone has stored.
  await expect(page.getByRole("switch", { name: "消息防打扰" })).toBeChecked();
  await expect(page.getByRole("switch", { name: "开启邀约" })).not.toBeChecked();

  await page.getByRole("button", { name: "黑名单" }).click();
  const remove = page.getByRole("button", { name: "移除" });
  await expect(remove).toHaveCount(2);
  // boundingBox may return null, and the fallback merely satisfies the type. The position is fixed
  // before the taps, so they all land on one spot while the list moves beneath it.
  const { x, y } = (await remove.first().boundingBox()) ?? { x: 0, y: 0 };
  // Quick taps remove one row only, though the next one moves up under the finger.
  await (await fingerOn(page)).tapOn(x + 9, y + 9, 4, 300);
  await expect(remove).toHaveCount(1);
  await remove.tap();
  await expect(page.getByText("黑名单中没有人了")).toBeVisible();

  // Fills the blacklist with up to 100 people, far more than fit on a screen.
  const people = (await service.call("people", {})).slice(-100);
  for (const { uid } of people) await service.call("relation", { uid: me.uid, act: "block", to: uid });
  await page.goto(`${service.address}/setting`);
  await page.getByRole("button", { name: "黑名单" }).click();
  await expect(remove.first()).toBeVisible();
  await expect.poll(() => remove.count()).toBeLessThan(50); // only the visible rows are drawn
});

test("the pages of the settings work without a response, and say why there was none", async ({ service }) => {
  const me = await service.person({ name: "阿柚", mobile: "13700000105" });
  const page = await me.open();
  await page.getByRole("tab", { name: "我的" }).waitFor(); // the login is stored now, which the next pages need
  const reason = page.getByText("服务器返回状态码错误");
  // Each row names the request that fails, the page that sends it, and a button that must still be
  // there without its answer.
  for (const [path, at, use] of [
    ["account/setinfo", "/setting", "黑名单"],
    ["account/setinfo", "/accountSetting", "注销账号"],
    ["account/cancelstatus", "/cancellation", "申请注销账号"],
    ["account/idcard", "/idCard", "下一步"],
  ] as const) {
    // The fault has to be in place before the page loads, since the request is sent while it
    // opens. It is used up by one request, so the next round starts fresh.
    await service.call("fault", { path, answer: 500, times: 1 });
    await page.goto(service.address + at);
    await expect(reason).toBeVisible();
    await expect(page.getByRole("button", { name: use })).toBeVisible();
  }
  // The loop ends on the identity page, whose form must still accept input after the failure.
  await page.getByLabel("真实姓名").fill("林小柚");
});
