/*
 * Edits a profile field by field and checks each change where others or the user herself would see
 * it. The host's browser is open in the room from the start, so a new name has to reach a page
 * that is already loaded. Texts go through `write`, and photos through the file chooser. At the
 * end the profile page must show the new values after going back, without a reload.
 */
import type { Page } from "@playwright/test";
import sharp from "sharp";
import { expect, goBack, test } from "../journey";

const write = async (page: Page, text: string) => {
  await page.getByRole("textbox").fill(text);
  await page.getByRole("textbox").press("Enter");
};

/** Presses the Enter that ends a pinyin word, as Safari reports it. Returns whether the page leaves it to the keyboard. */
const endWord = (page: Page) =>
  page.getByRole("textbox").evaluate((field) => {
    // Browsers give keyCode 229 to keys that an input method handles, so `key` alone cannot tell
    // this Enter from one that submits. The event must be cancelable, because `dispatchEvent`
    // returns false only if a handler has prevented a cancelable event.
    const key = { key: "Enter", keyCode: 229, bubbles: true, cancelable: true };
    return field.dispatchEvent(new KeyboardEvent("keydown", key));
  });

test("a user's changes to his profile show everywhere, and a refused text stays in its field beside the reason", async ({
  service,
}) => {
  const [host, ann] = [await service.person({ name: "阿柚" }), await service.person({ name: "安安" })];
  const { rid } = await service.call("room", { owner: host.uid, seats: 8 });
  await service.call("member", { uid: ann.uid, rid, act: "enter" });
  await service.call("member", { uid: ann.uid, rid, act: "sit", position: 2 });
  const his = await host.open(`/room/${rid}`);
  const page = await ann.open(`/image/${ann.uid}`);
  await page.getByRole("button", { name: "修改" }).tap();

  await page.getByRole("button", { name: "昵称" }).tap();
  // True means that the page did not prevent the key. The field must also still be open for the
  // text that follows.
  await expect(endWord(page)).resolves.toBe(true);
  await write(page, "在线客服");
  await expect(page.getByRole("alert")).toHaveText("不能使用官方账号的昵称");
  await expect(page.getByRole("textbox")).toHaveValue("在线客服");
  await write(page, "柚子茶");
  await expect(page.getByRole("button", { name: "昵称" })).toContainText("柚子茶");
  await expect(his.getByRole("button", { name: "柚子茶" })).toBeVisible();

  await page.getByText("性别", { exact: true }).tap();
  await page.getByRole("button", { name: "女" }).tap();
  // The first choice was accepted, so the same row now answers with a refusal.
  await page.getByText("性别", { exact: true }).tap();
  await expect(page.getByText("无法修改，性别只能修改一次")).toBeVisible();
  await page.getByRole("button", { name: "职业" }).tap();
  await page.getByRole("tab", { name: "文化传媒" }).tap();
  await page.getByRole("button", { name: "摄影" }).tap();
  await expect(page.getByRole("button", { name: "职业" })).toContainText("摄影");

  // Both uploads send these same bytes, which is how the second is recognised as a photo already
  // added.
  const photo = await sharp({ create: { width: 600, height: 600, channels: 3, background: "#9956d4" } })
    .jpeg()
    .toBuffer();
  const add = async () => {
    // The wait begins before the tap, or the chooser could open unnoticed.
    const chooser = page.waitForEvent("filechooser");
    await page.getByRole("button", { name: "添加照片" }).tap();
    await (await chooser).setFiles({ name: "file", mimeType: "image/jpeg", buffer: photo });
  };
  await add();
  // Without `exact`, the name would also match 添加照片.
  await expect(page.getByRole("button", { name: "照片", exact: true })).toBeVisible();
  await add();
  await expect(page.getByText("这张照片已经添加过了")).toBeVisible();
  // Only the answer to the deletion gets lost. The photo must vanish from the page all the same.
  await service.call("fault", { path: "photo/delete", answer: "cut", times: 1 });
  await page.getByRole("button", { name: "照片", exact: true }).tap();
  await page.getByRole("button", { name: "删除" }).tap();
  await expect(page.getByRole("button", { name: "照片", exact: true })).toHaveCount(0);
  await goBack(page);
  await expect(page.getByText("柚子茶").first()).toBeVisible();
  await expect(page.getByText(/女，.*摄影/)).toBeVisible();
});
