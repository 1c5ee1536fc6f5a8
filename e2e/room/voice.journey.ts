import { expect, test } from "../journey";

test("a user whose phone was offline for a night is not led back to his seat, where he would be heard", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛" })];
  const { rid } = await service.call("room", { owner: ann.uid });
  const [annPage, benPage] = [await ann.open(`/room/${rid}`), await ben.open(`/room/${rid}`)];
  await benPage.getByRole("button", { name: "3号麦" }).click();
  const speaker = annPage.locator("[data-speaks=true]");
  await expect(speaker).toContainText("北岛");
  await expect(annPage.getByRole("listitem").filter({ has: speaker })).toContainText("正在说话"); // for screen readers

  await benPage.context().setOffline(true);
  for (const port of ["api", "room"] as const) await service.call("cut", { port });
  await expect(speaker).toHaveCount(0);
  await service.call("clock", { shift: 30_000 });
  await expect(annPage.getByRole("button", { name: "3号麦" })).not.toContainText("北岛");
  await benPage.evaluate(() => {
    const { now } = Date;
    Date.now = () => now() + 8 * 3_600_000;
  });
  await benPage.context().setOffline(false);
  await expect(benPage.getByText("长时间未链接，你已掉线")).toBeVisible();
  await expect(benPage.getByRole("button", { name: "3号麦" })).toHaveCount(0);
  expect((await service.call("roomNow", { rid })).visitors).toEqual([ann.uid]);
});

test("a link gives a user a seat in a private room, but only his own tap opens his microphone", async ({ service }) => {
  const [ann, ben] = [await service.person(), await service.person({ name: "北岛" })];
  const { rid } = await service.call("room", { owner: ann.uid, property: "private" });
  const annPage = await ann.open(`/room/${rid}`);
  const benPage = await ben.open(`/room/${rid}`);
  const seat = annPage.getByRole("button", { name: "1号麦" });
  await expect(seat).toContainText("北岛");
  await annPage.waitForTimeout(3000);
  await expect(annPage.locator("[data-speaks=true]")).toHaveCount(0);
  await benPage.getByRole("button", { name: "开麦" }).click();
  await expect(annPage.locator("[data-speaks=true]")).toContainText("北岛");
});

test("a user whose microphone cannot be used reads why and keeps no seat, and Escape closes only the browser's help", async ({
  service,
}) => {
  const { rid } = await service.call("room", { owner: (await service.person()).uid });
  const page = await (await service.person({ name: "阿柚" })).open(`/room/${rid}`);
  await page.evaluate(() => {
    const said: (string | null)[] = Object.assign(globalThis, { said: [] }).said;
    const read = (node: Node) => node instanceof Element && said.push(node.querySelector("[role=status]")?.textContent ?? null);
    new MutationObserver((changes) => {
      for (const { addedNodes } of changes) addedNodes.forEach(read);
    }).observe(document, { subtree: true, childList: true });
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException("", "NotFoundError"));
  });
  const left = page.waitForResponse(/leavelMic/);
  const seat = page.getByRole("button", { name: "3号麦" });
  await seat.tap();
  await (await left).finished();
  await expect(seat).not.toContainText("阿柚");
  await expect.poll(() => page.evaluate("said.filter(Boolean).at(-1)")).toBe("音频设备，初始化录音设备错误");

  await page.evaluate(() => {
    navigator.permissions.query = async () => ({ state: "denied" }) as PermissionStatus;
  });
  await seat.tap();
  await page.getByRole("button", { name: "打开权限" }).tap();
  await expect(page.getByText("在浏览器中允许")).toBeVisible();
  await page.keyboard.press("Escape");
  await expect(page.getByText("在浏览器中允许")).toBeHidden();
  await seat.tap({ trial: true });
});

test("a user stays in his room when it cannot be reached for some seconds", async ({ service }) => {
  const ann = await service.person({ name: "阿柚" });
  const { rid } = await service.call("room", { owner: ann.uid });
  const page = await ann.open(`/room/${rid}`);
  await expect(page.getByRole("log")).toContainText("阿柚");
  await service.call("cut", { port: "room", ms: 15_000 });
  await expect(page.getByText("网络连接中断，正在重试")).toBeVisible();
  await service.call("cut", { port: "room" }); // the room can be reached again
  await expect(async () => {
    await service.call("member", { uid: ann.uid, rid, act: "write", text: "还在" });
    await expect(page.getByRole("log")).toContainText("还在", { timeout: 1000 });
  }).toPass();
});

test("a user who records a voice message for a friend is not heard in his room meanwhile", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛" })];
  const { rid } = await service.call("room", { owner: ann.uid });
  const [annPage, benPage] = [await ann.open(`/room/${rid}`), await ben.open(`/room/${rid}`)];
  await benPage.getByRole("button", { name: "3号麦" }).tap();
  const speaker = annPage.locator("[data-speaks=true]").filter({ hasText: "北岛" });
  await expect(speaker).toBeVisible();

  await service.call("member", { uid: ann.uid, rid, act: "sit", position: 1 });
  await benPage.getByRole("button", { name: "1号麦 阿柚" }).tap();
  await benPage.getByRole("button", { name: "聊天", exact: true }).tap();
  await benPage.getByRole("button", { name: "语音", exact: true }).tap();
  await benPage.getByRole("button", { name: "按住说话" }).hover();
  await benPage.mouse.down();
  await expect(speaker).toHaveCount(0);
  await annPage.waitForTimeout(2500);
  await expect(speaker).toHaveCount(0);
  await benPage.mouse.up();
  await expect(speaker).toBeVisible();
});
