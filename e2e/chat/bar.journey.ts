import sharp from "sharp";
import { expect, goBack, type Service, test } from "../journey";

/** Opens the chat of two friends on both phones. `%E5` is an incomplete character, as in a link that was cut off. */
async function friends(service: Service) {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const [annPage, benPage] = [
    await ann.open(`/userChat/private/${ben.uid}/x`),
    await ben.open(`/userChat/private/${ann.uid}/%E5`),
  ];
  return { ann, ben, annPage, benPage };
}

test("emotes, dice, places and questions appear on both sides of a chat", async ({ service }) => {
  const { annPage: page, benPage } = await friends(service);
  await page.context().grantPermissions(["geolocation"]);
  const tap = (name: string) => page.getByRole("button", { name, exact: true }).last().click(); // an older sheet may be closing
  await tap("表情");
  await tap("🤔");
  await expect(benPage.locator('article img[src*="/emoji/a5.png"]')).toBeVisible();
  await expect(benPage.getByRole("article").getByRole("img", { name: "🤔" })).toBeVisible();
  await expect(page.getByRole("tablist")).toBeHidden();

  await tap("表情");
  await page.getByRole("tab", { name: "收藏的表情" }).click();
  await tap("摇骰子");
  await expect(benPage.locator('article img[src^="blob:"]')).toBeVisible();
  await expect(benPage.getByRole("article").getByRole("img", { name: /^摇骰子 [1-6]$/ })).toBeVisible();

  await tap("更多");
  await goBack(page); // closes only the panel
  await expect(page.getByRole("button", { name: "位置" })).toHaveCount(0);
  await tap("更多");
  await tap("位置");
  await page.frameLocator("iframe").getByText("转角咖啡").click();
  await expect(benPage.getByText("转角咖啡")).toBeVisible();

  await tap("真心话");
  await tap("经典真心话");
  await expect(benPage.locator("article")).toHaveCount(4);
  await tap("真心话");
  await tap("私密真心话");
  await expect(page.getByText("对方还没有回答你的问题")).toBeVisible();
});

test("the names of eight skills are shown in full", async ({ service }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  for (const cid of [1, 2, 3, 4, 5, 6, 7, 8]) await service.call("learn", { uid: ben.uid, cid });
  const page = await ann.open(`/userChat/private/${ben.uid}/x`);
  await page.getByRole("button", { name: "技能", exact: true }).click();
  const last = page.getByRole("button", { name: "情感电台" });
  await expect.poll(() => last.evaluate(({ scrollHeight, clientHeight }) => scrollHeight - clientHeight)).toBe(0);
  await expect(last).toBeInViewport({ ratio: 1 });
});

test("a user makes a picture his emote, sends it, and deletes it", async ({ service }) => {
  const { annPage: page, benPage } = await friends(service);
  const tap = (name: string) => page.getByRole("button", { name, exact: true }).click();
  await tap("表情");
  await page.getByRole("tab", { name: "收藏的表情" }).click();
  const chooser = page.waitForEvent("filechooser");
  await tap("添加");
  const buffer = await sharp({ create: { width: 60, height: 6000, channels: 3, background: "#9956d4" } })
    .png()
    .toBuffer();
  await (await chooser).setFiles({ name: "a.png", mimeType: "image/png", buffer });
  await tap("自定义图片");
  await expect(benPage.locator('article img[src*="/upload/"]')).toBeVisible();
  const height = await benPage.locator("article").evaluate(({ clientHeight }) => clientHeight);
  expect(height).toBeLessThan(400); // the chat limits the height of long pictures

  await tap("表情");
  await page.getByRole("tab", { name: "收藏的表情" }).click();
  await tap("修改");
  await tap("删除");
  await expect(page.getByText("请选择表情标签")).toBeVisible();
  await tap("自定义图片1");
  await tap("删除");
  await expect(page.getByRole("button", { name: "摇骰子" })).toBeVisible();
  await expect(page.getByRole("button", { name: "自定义图片" })).toHaveCount(0);
});

test("a user deletes several messages at once, and only on his own device", async ({ service }) => {
  const { ann, ben, annPage: page, benPage } = await friends(service);
  for (const content of ["一", "二".repeat(40)]) await service.call("message", { from: ben.uid, to: ann.uid, content });
  await service.call("message", { from: ann.uid, to: ben.uid, content: "三" });
  await expect(page.locator("article")).toHaveCount(3);
  const heights = () => page.locator("article").evaluateAll((lines) => lines.map(({ clientHeight }) => clientHeight));
  const before = await heights();
  await page.getByText("一", { exact: true }).click({ button: "right" });
  await expect(page.getByRole("button", { name: "撤回" })).toHaveCount(0);
  await page.getByRole("button", { name: "多选" }).click();
  const ticks = page.getByRole("button", { name: "多选" }).locator("> *");
  await expect.poll(() => ticks.evaluateAll((all) => all.map((tick) => tick.getBoundingClientRect().x))).toEqual([12, 12, 12]);
  await expect.poll(heights).toEqual(before); // lines wrap as before
  await page.getByRole("button", { name: "多选" }).last().click();
  await page.getByRole("button", { name: "删除" }).click();
  await expect(page.locator("article")).toHaveText([/二/]);
  await expect(benPage.locator("article")).toHaveCount(3);
});

test("the help desk suggests questions while the user types", async ({ service }) => {
  const page = await (await service.person()).open("/userChat/private/100000016/x");
  const field = page.getByPlaceholder("请输入内容...");
  await field.fill("充值");
  const question = "充值后余额没有增加怎么办？";
  await page.getByRole("button", { name: question }).click();
  await expect(page.locator('article[data-own="true"]')).toHaveText(question);
  await expect(page.getByText("支付成功后")).toBeVisible();
  await expect(field).toHaveValue("");
});
