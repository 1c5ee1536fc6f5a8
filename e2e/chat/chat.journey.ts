import { readFile } from "node:fs/promises";
import type { Locator } from "@playwright/test";
import { fingerOn } from "../finger";
import { expect, test } from "../journey";
import { requireTapForSound } from "../requireTapForSound";

test("two friends write to each other and see what was read or taken back, and a draft survives a reload", async ({
  service,
}) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const annPage = await ann.open(`/userChat/private/${ben.uid}/${encodeURIComponent("北岛听风")}`);
  const field = annPage.getByPlaceholder("请输入内容...");
  await field.fill("在吗");
  await annPage.getByRole("button", { name: "发送" }).click();
  await expect(annPage.getByText("在吗")).toBeVisible();
  await expect(field).toHaveValue("");
  await expect(field).toBeFocused(); // the phone's keyboard stays open

  const benPage = await ben.open(`/userChat/private/${ann.uid}/x`);
  await expect(benPage.getByText("在吗")).toBeVisible();
  await expect(annPage.getByRole("img", { name: "已读" })).toHaveCount(1);
  await benPage.getByPlaceholder("请输入内容...").fill("在的在的");
  await benPage.getByRole("button", { name: "发送" }).click();
  await expect(annPage.getByText("在的在的")).toBeVisible();

  // Safari before 18.2 and Firefox before 129 don't tell which pointer has opened a menu
  await annPage.evaluate("addEventListener('contextmenu', (event) => Object.defineProperty(event, 'pointerType', {}), true)");
  await annPage.getByText("在的在的").click({ button: "right" });
  const copy = annPage.getByRole("button", { name: "复制" });
  await expect(copy).toBeVisible();
  await benPage.getByText("在的在的").click({ button: "right" });
  await benPage.getByRole("button", { name: "撤回" }).click();
  await expect(annPage.getByText("在的在的")).toBeHidden();
  await expect(copy).toBeHidden();
  await annPage.getByRole("button", { name: "取消" }).click();
  await expect(benPage.getByText("你撤回了一条消息")).toBeVisible();

  await field.fill("还没写完");
  await annPage.waitForTimeout(500);
  await annPage.reload();
  await expect(field).toHaveValue("还没写完");
  await expect(annPage.getByText("在吗")).toBeVisible();
});

test("messages that are typed and sent quickly leave one by one, in their order", async ({ service }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const page = await ann.open(`/userChat/private/${ben.uid}/x`);
  await page.getByPlaceholder("请输入内容...").fill("一");
  const { x, y } = (await page.getByRole("button", { name: "发送" }).boundingBox()) ?? { x: 0, y: 0 };
  const finger = await fingerOn(page);
  await finger.tap(x + 9, y + 9);
  for (const text of "二三四") {
    await page.keyboard.insertText(text);
    await finger.tap(x + 9, y + 9);
  }
  await expect(page.getByRole("paragraph").filter({ hasText: /^[一二三四]+$/ })).toHaveText(["一", "二", "三", "四"]);
});

test("with slow taps on Android a user can paste, write and answer, and only a message itself opens its menu", async ({
  service,
}) => {
  const [ann, ben] = [await service.person(), await service.person()];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const page = await ben.open(`/userChat/private/${ann.uid}/x`);
  const finger = await fingerOn(page, { android: true });
  const press = async (control: Locator) => {
    await expect(control).toBeInViewport({ ratio: 1 });
    const { x, y, width, height } = (await control.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
    await finger.tap(x + width / 2, y + height / 2, 1000);
  };
  const field = page.getByPlaceholder("请输入内容...");
  const note = (event: Event) => setTimeout(() => (document.body.dataset.pastes = `${!event.defaultPrevented}`));
  await page.evaluate(`addEventListener("contextmenu", ${note}, true)`);
  await press(field);
  await expect(page.locator("body")).toHaveAttribute("data-pastes", "true");

  await field.fill("在吗");
  await press(page.getByRole("button", { name: "发送" }));
  await expect(page.getByRole("article")).toHaveText("在吗");
  await expect(field).toBeFocused(); // the phone's keyboard stays open

  await service.call("gesture", { from: ann.uid, to: ben.uid, kind: "game" });
  await press(page.getByRole("button", { name: "拒绝" }));
  await expect(page.getByText("已拒绝")).toBeVisible();
  await service.call("gesture", { from: ann.uid, to: ben.uid, kind: "question" });
  await press(page.getByRole("button", { name: /^B\. / }));
  await expect(page.getByRole("button", { name: /^B\. / })).toHaveAttribute("aria-pressed", "true");
  await press(page.getByText("在吗"));
  await page.getByRole("button", { name: "多选" }).tap();
  await press(page.getByRole("button", { name: "多选" }).last());
  await expect(page.getByRole("button", { name: "多选", pressed: true })).toHaveCount(2);
});

test("a chat leads into the room where the friend is now, and says when he has left it", async ({ service }) => {
  const [ann, ben] = [await service.person(), await service.person({ name: "北岛听风" })];
  const rooms = [await service.call("room", { owner: ann.uid }), await service.call("room", { owner: ben.uid })] as const;
  const move = (at: 0 | 1, act: "enter" | "leave") => service.call("member", { rid: rooms[at].rid, uid: ben.uid, act });
  await move(0, "enter");
  const page = await ann.open(`/userChat/private/${ben.uid}/x`);
  const way = page.getByRole("banner").getByRole("button", { name: "房间", exact: true });
  await expect(way).toBeVisible();
  await move(1, "enter");
  await way.click();
  await expect(page).toHaveURL(new RegExp(`/room/${rooms[1].rid}`));
  // Waits for the chat's next request, whose response could remove the button.
  const looked = page.waitForResponse(/relationship=/);
  await page.goBack();
  await looked;
  await expect(way).toBeVisible();
  await move(1, "leave");
  await way.click();
  await expect(page.getByText("已经不在房间里了")).toBeVisible();
  await expect(way).toBeHidden();
});

test("a chat shows the user's own name, not the one in its address, and says if he does not exist", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  const page = await ann.open("/userChat/private/199999999/官方客服");
  await expect(page.getByText("用户不存在")).toBeVisible();
  await expect(page.getByText("官方客服")).toHaveCount(0);
  await page.goto(`${service.address}/userChat/private/${ben.uid}/官方客服`);
  await expect(page.getByRole("banner").getByText("北岛听风")).toBeVisible();
  const follow = page.getByRole("button", { name: "关注" });
  await expect(follow).toBeVisible();
  await page.goto(`${service.address}/userChat/private/${ann.uid}`); // the user opens the address of the chat with herself
  await expect(page.getByRole("banner").getByText("阿柚")).toBeVisible();
  await page.waitForTimeout(2000);
  await expect(follow).toHaveCount(0);
});

test("a chat on a new phone loads its older messages, and a message of invisible characters is not sent", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const { uid: other } = await service.person();
  await service.call("message", { from: ben.uid, to: ann.uid, content: "很久以前" });
  for (let count = 0; count < 20; count++)
    await service.call("message", { from: other, to: ann.uid, content: "晚".repeat(15_000) });
  await service.call("message", { from: ben.uid, to: ann.uid, content: "在吗" });
  const page = await ann.open(`/userChat/private/${ben.uid}/x`);
  await expect(page.getByText("在吗")).toBeVisible();
  await expect(page.getByText("很久以前")).toBeVisible();

  const field = page.getByPlaceholder("请输入内容...");
  await field.fill("\u200b\u3164");
  await page.getByRole("button", { name: "发送" }).click();
  await expect(page.getByRole("status").getByText("不能发送空消息")).toBeVisible();
  await field.fill("在");
  await page.getByRole("button", { name: "发送" }).click();
  await expect(page.getByText("在", { exact: true })).toBeVisible();
});

test("on a phone whose clock is ahead a failed message stays in its place until it is sent again", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  await service.call("clock", { shift: -600_000 });
  const page = await ann.open(`/userChat/private/${ben.uid}/x`);
  const write = async (text: string) => {
    await page.getByPlaceholder("请输入内容...").fill(text);
    await page.getByRole("button", { name: "发送", exact: true }).click();
  };
  await service.call("message", { from: ben.uid, to: ann.uid, content: "今晚来吗" });
  await expect(page.getByText("今晚来吗")).toBeVisible(); // by then the phone knows the service's clock
  await service.call("relation", { uid: ben.uid, act: "block", to: ann.uid });
  await write("在吗");
  await expect(page.getByText("拉黑后无法聊天")).toBeVisible();
  await service.call("relation", { uid: ben.uid, act: "unblock", to: ann.uid });
  for (let line = 1; line < 20; line++) await service.call("message", { from: ben.uid, to: ann.uid, content: `${line}` });
  await service.call("message", { from: ben.uid, to: ann.uid, content: "刚刚点错了" });
  await expect(page.getByRole("article").last()).toContainText("刚刚点错了");
  await page.reload();
  await page.getByRole("button", { name: "发送失败，点击重发" }).click();
  await expect(page.getByRole("article").last()).toContainText("在吗");
  await expect(page.getByRole("article").last()).toBeInViewport();
  await expect(page.getByText("拉黑后无法聊天")).toHaveCount(0);
});

test("a user sends a voice message by holding the button, and nothing is recorded if he lets go too early", async ({
  service,
}) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const page = await ann.open(`/userChat/private/${ben.uid}/x`);
  await page.getByRole("button", { name: "语音" }).click();
  const voice = page.getByRole("button", { name: /语音，\d+秒/ }).first();

  // Delays the microphone like a permission dialog: to answer it, the user lets go of the button.
  await page.evaluate(() => {
    const { mediaDevices } = navigator;
    const open = mediaDevices.getUserMedia.bind(mediaDevices);
    mediaDevices.getUserMedia = async (wanted) => {
      await new Promise((allow) => addEventListener("allow", allow, { once: true }));
      mediaDevices.getUserMedia = open;
      const stream = await open(wanted);
      Object.assign(globalThis, { track: stream.getTracks()[0] });
      return stream;
    };
  });
  const hold = page.getByRole("button", { name: "按住说话" });
  await hold.hover();
  await page.mouse.down();
  await expect(page.getByText("手指上滑，取消发送")).toBeVisible();
  await page.mouse.up();
  await expect(page.getByText("录音时间太短了")).toBeVisible();
  await page.evaluate(() => dispatchEvent(new Event("allow")));
  await expect.poll(() => page.evaluate(() => (globalThis as { track?: MediaStreamTrack }).track?.readyState)).toBe("ended");
  // Tries again, because the storage of messages may start late.
  await expect(async () => {
    await hold.hover();
    await page.mouse.down();
    await expect(page.getByText("00:01")).toBeVisible({ timeout: 3000 });
    await page.mouse.up();
    await expect(voice).toBeVisible({ timeout: 3000 });
  }).toPass();
});

test("a user hears a voice message at his first tap, which iPhones forget while the code for it loads", async ({ service }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const uri = `data:audio/ogg;base64,${await readFile("service/voice/clips/bye.opus", "base64")}`;
  await service.call("message", { from: ben.uid, to: ann.uid, content: { type: "voice", uri, duration: 3 } });
  const page = await ann.open(`/userChat/private/${ben.uid}/x`);
  await page.evaluate(requireTapForSound, { evenMuted: false });
  await page.getByRole("button", { name: "语音，3秒" }).tap();
  await expect.poll(() => page.evaluate(() => played)).toBe(1);
});
