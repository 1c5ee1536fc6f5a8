import sharp from "sharp";
import { setAway } from "../away";
import { expect, test } from "../journey";

test("a picture of a chat opens large, can be tried again, and is saved", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const page = await ann.open(`/userChat/private/${ben.uid}/x`);
  const buffer = await sharp({ create: { width: 900, height: 600, channels: 3, background: "#9956d4" } })
    .jpeg()
    .toBuffer();
  const choice = page.waitForEvent("filechooser");
  await page.getByRole("button", { name: "图片" }).click();
  await (await choice).setFiles({ name: "a.jpg", mimeType: "image/jpeg", buffer });
  await expect(page.getByRole("img", { name: "已发送" })).toBeVisible();

  const other = await ben.open(`/userChat/private/${ann.uid}/x`);
  const pictures = /\.(jpe?g|png|webp)$/;
  await other.route(pictures, (route) => route.abort());
  await other.getByAltText("图片").click();
  await expect(other.getByText("图片加载失败")).toBeVisible();
  await other.unroute(pictures);
  await other.route(pictures, (route) => (route.request().resourceType() === "fetch" ? route.abort() : route.continue()));
  await other.getByText("点击重试").click();
  const large = other.getByRole("dialog").getByAltText("照片");
  await expect(large).toHaveAttribute("src", /^http/); // as a storage that lets no page read its files still shows it
  await other.unroute(pictures);
  await other.getByRole("button", { name: "关闭" }).click();
  await other.getByAltText("图片").click();
  await expect(large).toHaveAttribute("src", /^blob:/);
  const saved = other.waitForEvent("download");
  await other.getByRole("button", { name: "关闭" }).click({ button: "right" });
  await other.getByRole("button", { name: "保存图片" }).click();
  expect((await saved).suggestedFilename()).toMatch(/^\d+\.\w+$/);
  await other.getByRole("button", { name: "关闭" }).click();
  await expect(large).toHaveCount(0);
});

test("a film sounds for who looks at it: not behind a call, nor in a pocket", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const page = await ann.open("/?gallery");
  const path = `${service.address}/storage/clip/3.webm`;
  await page.evaluate((path) => void gallery.stack.push("/imageView", { source: [{ type: "video", path }], index: 0 }), path);
  const isSilent = (silent: boolean) => expect(page.locator("video")).toHaveJSProperty("paused", silent);
  await isSilent(false);
  await setAway(page, true);
  await isSilent(true);
  await setAway(page, false);
  await isSilent(false);
  const friend = await ben.open("/?gallery");
  await friend.evaluate((uid) => void gallery.getManager("chat").openCall(uid), ann.uid);
  await expect(page.getByRole("button", { name: "接听" })).toBeVisible();
  await isSilent(true);
});
