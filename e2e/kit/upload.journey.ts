/*
 * These tests hand files to the gallery's upload buttons and read the message or picture that
 * follows. `choose` is the common way in: it answers the browser's file dialog with bytes from
 * memory. The pictures are drawn by `sharp`, and the one real film is recorded in the page itself,
 * so no sample files are needed.
 */
import type { Page } from "@playwright/test";
import sharp from "sharp";
import { expect, test } from "../journey";

async function choose(page: Page, button: string, buffer: Buffer) {
  // The wait has to begin before the tap, or the dialog could open unnoticed.
  const chooser = page.waitForEvent("filechooser");
  await page.getByRole("button", { name: button }).tap();
  await (await chooser).setFiles({ name: "file", mimeType: "image/jpeg", buffer });
}

test("a picture is made smaller and uploaded, and after a lost connection the user sends it again", async ({ service }) => {
  const page = await (await service.person()).open("/gallery/Upload");
  const photo = await sharp({ create: { width: 2400, height: 1600, channels: 3, background: "#9956d4" } })
    .jpeg()
    .toBuffer();
  await service.call("fault", { path: "upload/image", answer: "cut" });
  await choose(page, "添加照片", photo);
  await expect(page.getByText("上传失败，请重试")).toBeVisible();
  await page.getByText("点击重试").tap();
  const picture = page.getByAltText("已上传");
  await expect(picture).toBeVisible();
  // Cuts off everything from the first "!" on, so "a.jpg!small" becomes "a.jpg". The width is then
  // measured on the uploaded picture itself, not on a variant for display.
  const whole = (await picture.getAttribute("src"))?.replace(/!.*/, "") ?? "";
  const width = await page.evaluate(async (src) => (await createImageBitmap(await (await fetch(src)).blob())).width, whole);
  // The photo was 2400 pixels wide, so this proves that it was made smaller before it was stored.
  expect(width).toBe(1080);
});

test("a user reads whether his video was uploaded", async ({ service }) => {
  const page = await (await service.person()).open("/gallery/Upload");
  await choose(page, "选择视频", Buffer.from("no video at all"));
  await expect(page.getByText("视频格式不支持")).toBeVisible();
  // Unlike the text above, these bytes carry "ftyp" from byte 4 on. A few bytes are enough,
  // because nothing plays the video here.
  await choose(page, "选择视频", Buffer.from("0000ftyp\0\0\0\x18tkhd\0\0\0\0\0\0\0\0\0p\0\0\0P\0\0"));
  await expect(page.getByText("视频上传成功")).toBeVisible();
});

test("an uploaded video gets one of its own frames as its cover", async ({ service }) => {
  const ann = await service.person();
  const page = await ann.open("/gallery/Upload");
  const film = await page.evaluate(async () => {
    const canvas = document.createElement("canvas");
    const recorder = new MediaRecorder(canvas.captureStream(20), { mimeType: "video/webm" });
    // `start` gets no interval, so the recorder hands over its data once, after `stop`, and that
    // one blob is the whole film.
    const recorded = new Promise<Blob>((done) => recorder.addEventListener("dataavailable", ({ data }) => done(data)));
    recorder.start();
    for (let frame = 0; frame < 20; frame++) {
      const context = canvas.getContext("2d") as CanvasRenderingContext2D;
      // A new colour for each frame, from hue 0 to 171, so the film has changing content to
      // record. Twenty frames with pauses of 50 ms last about a second.
      context.fillStyle = `hsl(${frame * 9} 90% 50%)`;
      context.fillRect(0, 0, canvas.width, canvas.height);
      await new Promise((done) => setTimeout(done, 50));
    }
    recorder.stop();
    // A blob cannot leave the page through `evaluate`, but a plain array of numbers can.
    return [...new Uint8Array(await (await recorded).arrayBuffer())];
  });
  await choose(page, "选择视频", Buffer.from(film));
  await expect(page.getByText("视频上传成功")).toBeVisible();
  await page.goto(`${service.address}/?gallery`);
  await page.waitForFunction(() => "gallery" in globalThis);
  // `void` drops the result, so `evaluate` does not wait for the list to be closed or try to copy
  // what the call returns.
  await page.evaluate(() => void gallery.getManager("video").showVideoList());
  await expect(page.locator("img[src*='upload/']").first()).toBeVisible();
});
