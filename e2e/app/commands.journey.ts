/*
 * Checks how an open or newly started app reacts when the service ends a login or bars a user from
 * rooms, and that the same kind of command from another user does nothing. To prove that nothing
 * happened, the first test waits for a later message before it looks at the page.
 */
import { expect, goBack, test } from "../journey";

test("only the service can log a user out", async ({ service }) => {
  const [ann, foe] = [await service.person({ name: "阿柚" }), await service.person()];
  const page = await ann.open();
  const mine = page.getByRole("tab", { name: "我的" });
  await mine.click();
  // The heading on the user's own tab serves as the sign of being logged in: it must survive the
  // forged command and vanish after the real one.
  const name = page.getByRole("heading", { name: "阿柚" });
  await service.call("order", { from: foe.uid, to: ann.uid, name: "kick.out", data: {} });
  await service.call("message", { from: foe.uid, to: ann.uid, content: "再见" }); // arrives after the forged command
  await expect(page.getByRole("tab", { name: "聊天" })).toHaveText("1");
  await expect(name).toBeVisible();

  await service.call("rule", { uid: ann.uid, act: "kick" });
  await expect(page.getByText("登录已失效，请重新登录")).toBeVisible();
  await expect(page.getByRole("tab", { name: "广场" })).toHaveAttribute("aria-selected", "true");
  await expect(name).toBeHidden();
});

test("a user whose login ended while he was away reads that, and is asked to log in", async ({ service }) => {
  const ann = await service.person();
  const page = await ann.open();
  await page.getByRole("tab", { name: "我的" }).waitFor();
  await page.goto("about:blank"); // closes the app, which would notice the logout at once
  await service.call("endLogin", { uid: ann.uid });
  await page.goto(service.address);
  await page.getByText("登录已失效，请重新登录").waitFor();
  await page.getByRole("heading", { name: "选择登录方式" }).waitFor();
  // Going back from the login choice must leave the user on a usable main page, not outside the
  // app.
  await goBack(page);
  await expect(page.getByRole("tab", { name: "广场" })).toHaveAttribute("aria-selected", "true");
});

test("a user who is barred from rooms leaves the one he is in, and no link leads back", async ({ service }) => {
  const [ann, host] = [await service.person(), await service.person()];
  const { rid } = await service.call("room", { owner: host.uid, name: "晚风电台" });
  const page = await ann.open(`/room/${rid}`);
  await expect(page.getByText("晚风电台")).toBeVisible();
  // Repeats both steps until the service lists no visitors, so the ban and the check have to stay
  // in the same block.
  await expect(async () => {
    await service.call("rule", { uid: ann.uid, act: "ban" }); // repeated, because an app that is still starting misses the command
    expect((await service.call("roomNow", { rid })).visitors).toEqual([]);
  }).toPass();
  await expect(page.getByRole("heading", { name: "晚风电台" })).toHaveCount(0);

  // Opens the link afresh, which shows that the ban also holds for a new visit and not just for
  // the open page.
  await page.goto(`${service.address}/room/${rid}`);
  await expect(page.getByText("你暂时无法进入聊天室")).toBeVisible();
});
