import { expect, goBack, test } from "../journey";

test("a message that a room did not get stays in its field, and emotes of users without a seat appear in the chat", async ({
  service,
}) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛" })];
  const { rid } = await service.call("room", { owner: ann.uid, description: "今晚聊聊第一次心动" });
  await service.call("member", { rid, uid: ann.uid, act: "enter" });
  await service.call("member", { rid, uid: ann.uid, act: "write", text: "刚开始刚开始" });
  const page = await ben.open(`/room/${rid}`);
  const chat = page.getByRole("log");
  await expect(chat).toContainText("刚开始刚开始");
  await expect(chat).toContainText("今晚聊聊第一次心动");

  await page.getByRole("button", { name: "发言" }).click();
  const field = page.getByPlaceholder("说点什么...");
  await field.fill("来晚了");
  await service.call("cut", { port: "room", ms: 1500 });
  await field.press("Enter");
  await expect(page.getByText("聊天室连接失败，请重试")).toBeVisible();
  await expect(field).toHaveValue("来晚了");
  await expect(async () => {
    if (await field.isVisible()) await field.press("Enter", { timeout: 1000 });
    await expect(field).toHaveCount(0, { timeout: 1000 });
  }).toPass();
  await expect(chat.getByText("北岛：来晚了")).toHaveCount(1);

  await page.getByRole("button", { name: "发言" }).click();
  await field.fill("刚才说到哪");
  await goBack(page);
  await expect(field).toHaveCount(0);
  await page.getByRole("button", { name: "发言" }).click();
  await expect(field).toHaveValue("刚才说到哪");
  await field.press("Enter");
  await expect(field).toHaveCount(0);

  await page.getByRole("button", { name: "表情" }).click();
  await expect(page.getByRole("button", { name: "猜拳" })).toHaveCount(0);
  await page.getByRole("button", { name: "哈哈大笑" }).click();
  await expect(chat.getByRole("img", { name: "哈哈大笑" })).toBeVisible();
});

test("a user who reads older messages in a room is not moved by new ones for a while", async ({ service }) => {
  const host = await service.person();
  const { rid } = await service.call("room", { owner: host.uid });
  await service.call("member", { rid, uid: host.uid, act: "enter" });
  const write = (text: string) => service.call("member", { rid, uid: host.uid, act: "write", text });
  for (let line = 1; line <= 40; line++) await write(`第${line}句`);
  const page = await (await service.person()).open(`/room/${rid}`);
  const chat = page.getByRole("log");
  await expect(chat.getByText("第40句")).toBeInViewport();
  await page.clock.setFixedTime(Date.now()); // stops the clock, as the chat returns to the newest messages after 5 seconds
  const early = chat.getByText("第20句");
  await early.scrollIntoViewIfNeeded();
  const place = await early.boundingBox();
  await write("你们在看什么");
  await expect(page.getByText(/\d 条新消息/)).toBeVisible(); // any number, because notices of the room count as well
  await expect.poll(() => early.boundingBox()).toEqual(place);
  await page.clock.setFixedTime(Date.now() + 5000);
  await expect(chat.getByText("你们在看什么")).toBeInViewport();
});

test("a manager copies a message and pastes it into the room's chat, also in a web view", async ({ service }) => {
  const host = await service.person({ name: "阿柚" });
  const { rid } = await service.call("room", { owner: host.uid });
  const page = await host.open(`/room/${rid}`);
  await page.evaluate(() => {
    navigator.clipboard.writeText = () => Promise.reject(new DOMException("Write permission denied", "NotAllowedError"));
  });
  const chat = page.getByRole("log");
  await expect(chat).toContainText("安全提示");
  await service.call("member", { rid, uid: host.uid, act: "write", text: "点歌请排队" });
  await chat.getByText("点歌请排队").click({ button: "right" });
  await expect(page.getByText("消息已复制")).toBeVisible();
  await page.getByRole("button", { name: "发言" }).click();
  await page.getByRole("button", { name: "粘贴" }).click();
  await expect(page.getByPlaceholder("说点什么...")).toHaveValue("点歌请排队");
  await page.keyboard.press("Enter");
  await expect(chat.getByText("阿柚：点歌请排队")).toHaveCount(2);
});
