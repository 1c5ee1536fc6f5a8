/*
 * Checks the full-screen viewer with pictures from a chat and with videos. Network routes, a phone
 * put away, an incoming call and stricter rules for playing take the place of what happens on real
 * phones. The picture test passes one file through the whole chain: sent, viewed, saved, sent
 * again and fetched from the storage. The video tests push the viewer through the page's `gallery`
 * object and read the state of the `video` element.
 */
import { readFile } from "node:fs/promises";
import type { FileChooser, Page } from "@playwright/test";
import sharp from "sharp";
import { setAway } from "../away";
import { expect, test } from "../journey";
import { requireTapForSound } from "../requireTapForSound";
import { fetchFrom } from "../service";

test("a user opens a picture of a chat, tries again when it fails, and saves it", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const page = await ann.open(`/userChat/private/${ben.uid}/x`);
  // One raw image of 900×1200, which `pageHeight` cuts into two frames of 900×600. The upper half
  // is filled with 200 and the lower stays 0, so the frames differ and the picture is truly
  // animated.
  const frames = Buffer.alloc(900 * 1200 * 3).fill(200, 0, 900 * 600 * 3);
  const buffer = await sharp(frames, { raw: { width: 900, height: 1200, channels: 3, pageHeight: 600 } })
    .gif()
    .toBuffer();
  const send = async (from: Page, file: Parameters<FileChooser["setFiles"]>[0]) => {
    const choice = from.waitForEvent("filechooser");
    await from.getByLabel("图片").click();
    await (await choice).setFiles(file);
  };
  await send(page, { name: "a.gif", mimeType: "image/gif", buffer });
  await expect(page.getByRole("img", { name: "已发送" })).toBeVisible();

  const other = await ben.open(`/userChat/private/${ann.uid}/x`);
  const pictures = /\.(jpe?g|png|webp)$/;
  // Every request for a picture fails now, so the viewer has to offer another try.
  await other.route(pictures, (route) => route.abort());
  await other.getByAltText("图片").click();
  await expect(other.getByText("图片加载失败")).toBeVisible();
  await other.unroute(pictures);
  // Refuses only `fetch`. An `img` element can still load the address, and the viewer has to fall
  // back to that.
  await other.route(pictures, (route) => (route.request().resourceType() === "fetch" ? route.abort() : route.continue()));
  await other.getByText("点击重试").click();
  const large = other.getByRole("dialog").getByAltText("照片");
  await expect(large).toHaveAttribute("src", /^http/); // shown even if the storage allows no CORS requests
  await other.unroute(pictures);
  await other.getByRole("button", { name: "关闭" }).click();
  await other.getByAltText("图片").click();
  // With nothing blocked, the viewer fetches the data itself and shows it from memory.
  await expect(large).toHaveAttribute("src", /^blob:/);
  const saved = other.waitForEvent("download");
  // The button 关闭 takes both clicks: a plain one closes the viewer, and a right click opens the
  // menu for saving.
  await other.getByRole("button", { name: "关闭" }).click({ button: "right" });
  await other.getByRole("button", { name: "保存图片" }).click();
  const name = (await saved).suggestedFilename();
  expect(name).toMatch(/^\d+\.\w+$/);
  await other.getByRole("button", { name: "关闭" }).click();
  await expect(large).toHaveCount(0);

  const upload = other.waitForResponse("**/im/media");
  // Sends the saved file rather than the original, so the check below covers both the download and
  // a further upload.
  await send(other, { name, mimeType: "image/webp", buffer: await readFile(await (await saved).path()) });
  // The first character of the answer is cut off, and the rest tells where the stored file is.
  const stored = await fetchFrom(service.ports, (await (await upload).text()).slice(1));
  // sharp counts the frames of an animation as pages. A still picture would not give the 2 made
  // above.
  expect((await sharp(await stored.arrayBuffer()).metadata()).pages).toBe(2); // still animated
});

test("a video stops when its user puts the phone away or is called", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const page = await ann.open("/?gallery");
  const path = `${service.address}/storage/clip/3.webm`;
  // `void` drops the result of the push. Otherwise `evaluate` would wait for any promise it
  // returned.
  await page.evaluate((path) => void gallery.stack.push("/imageView", { source: [{ type: "video", path }], index: 0 }), path);
  // The expectation tries again until the state is reached, so a video may take a moment to start
  // or stop.
  const isSilent = (silent: boolean) => expect(page.locator("video")).toHaveJSProperty("paused", silent);
  await isSilent(false);
  await setAway(page, true);
  await isSilent(true);
  await setAway(page, false);
  await isSilent(false);
  const friend = await ben.open("/?gallery");
  await friend.evaluate((uid) => void gallery.getManager("chat").openCall(uid), ann.uid);
  await expect(page.getByRole("button", { name: "接听" })).toBeVisible();
  // The call is only ringing, as nobody has answered it, and the video has to stop already.
  await isSilent(true);
});

test("a tap brings the sound of a video that the browser has muted or not started, and only the next tap closes or pauses it", async ({
  service,
}) => {
  const page = await service.guest("/?gallery");
  const video = page.locator("video");
  const tap = (name: string) => page.getByRole("button", { name, exact: true }).tap();
  const expectSound = async () => {
    await expect(video).toHaveJSProperty("muted", false);
    await expect(video).toHaveJSProperty("paused", false);
  };
  // Has to run before the viewer creates its player, since it replaces the functions that start
  // one. Muted videos may still play, so this one begins without sound.
  await page.evaluate(requireTapForSound, { evenMuted: false });
  const path = `${service.address}/storage/clip/3.webm`;
  await page.evaluate((path) => void gallery.stack.push("/imageView", { source: [{ type: "video", path }], index: 0 }), path);
  await expect(video).toHaveJSProperty("paused", false);
  await tap("打开声音");
  // Also shows that the first tap did not close the viewer, because the video must still be there
  // and playing.
  await expectSound();
  await tap("关闭");
  await expect(video).toHaveCount(0);

  // Wraps the functions already replaced above. A start must now pass both checks, and this one
  // refuses muted videos, too, so nothing plays before the tap on 播放.
  await page.evaluate(requireTapForSound, { evenMuted: true });
  await page.evaluate(() => {
    const film = {
      vid: "1" as const,
      uid: 1,
      path: "clip/3.webm",
      cover: "",
      width: 1,
      height: 1,
      name: "",
      icon: "",
      viewNum: "",
    };
    void gallery.getManager("video").playVideo([film], 0);
  });
  await tap("播放");
  await expectSound();
  await tap("暂停");
  await expect(video).toHaveJSProperty("paused", true);
});
