import sharp from "sharp";
import { expect, test } from "../journey";

/** Half a minute of silence, in a file as small as possible. */
function silence() {
  const [rate, seconds] = [3000, 30];
  const head = Buffer.alloc(44);
  head.write("RIFF");
  head.writeUInt32LE(36 + rate * seconds, 4);
  head.write("WAVEfmt ", 8);
  for (const [at, value] of Object.entries({ 16: 16, 24: rate, 28: rate, 40: rate * seconds }))
    head.writeUInt32LE(value, Number(at));
  for (const [at, value] of Object.entries({ 20: 1, 22: 1, 32: 1, 34: 8 })) head.writeUInt16LE(value, Number(at));
  head.write("data", 36);
  return `data:audio/wav;base64,${Buffer.concat([head, Buffer.alloc(rate * seconds, 128)]).toString("base64")}`;
}

test("a sent picture appears at once and above later messages; taking messages back closes the picture and stops the voice", {
  tag: ["@native", "@iphone"],
}, async ({ service, native }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛听风" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const [hers, his] = [await ann.open(`/userChat/private/${ben.uid}/x`), await ben.open(`/userChat/private/${ann.uid}/x`)];
  // Blocks `createImageBitmap`: the picture must appear before it is compressed. Native engines need it compressed.
  if (!native) await hers.evaluate(() => void (globalThis.createImageBitmap = () => new Promise(() => {})));
  let release = () => {};
  const isFree = new Promise<void>((free) => (release = free));
  let travels: Buffer | null = null;
  await hers.context().route("**/im/media", async (route) => {
    travels = route.request().postDataBuffer();
    await isFree;
    await route.continue();
  });
  const chooser = hers.waitForEvent("filechooser");
  await hers.getByRole("button", { name: "图片" }).click();
  const buffer = await sharp({ create: { width: 2000, height: 1500, channels: 3, background: "#9956d4" } })
    .withExif({ IFD3: { GPSLatitude: "31/1 13/1 0/1" } })
    .jpeg()
    .toBuffer();
  const chosenAt = Date.now();
  await (await chooser).setFiles({ name: "file", mimeType: "image/jpeg", buffer });
  await expect(hers.getByRole("img", { name: "图片" })).toBeVisible();
  await hers.getByPlaceholder("请输入内容...").fill("这张是我");
  await hers.getByRole("button", { name: "发送", exact: true }).click();
  await expect(hers.getByRole("img", { name: "发送中" })).toHaveCount(2);
  await expect.poll(() => travels).not.toBeNull();
  const { width, exif } = await sharp(travels ?? undefined).metadata();
  expect([width, exif]).toEqual([1080, undefined]); // EXIF data is removed, because it can contain the place
  release();
  await expect(hers.getByRole("img", { name: "发送中" })).toHaveCount(0);
  const isInTime = Date.now() - chosenAt < 6000; // later messages wait 6 seconds for the picture, but a busy machine takes longer
  for (const page of [hers, his]) {
    const lines = page.getByRole("article");
    await (isInTime ? expect(lines).toHaveText([/^$/, "这张是我"]) : expect(lines).toHaveCount(2));
    const picture = lines.getByRole("img", { name: "图片" });
    await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0);
  }

  await his.getByRole("article").getByRole("img", { name: "图片" }).click();
  const viewer = his.getByRole("button", { name: "关闭" });
  await expect(viewer).toBeVisible();
  await hers.getByRole("article").getByRole("img", { name: "图片" }).click({ button: "right" });
  await hers.getByRole("button", { name: "撤回" }).click();
  await expect(viewer).toBeHidden();

  for (const duration of [1, 30])
    await service.call("message", { from: ann.uid, to: ben.uid, content: { type: "voice", uri: silence(), duration } });
  const voice = his.getByRole("button", { name: "30" });
  const player = await his.evaluateHandle(() => {
    const heard = new Set<HTMLMediaElement>();
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = function () {
      heard.add(this);
      return play.call(this);
    };
    return heard;
  });
  const sounds = () => player.evaluate((heard) => [...heard].filter(({ paused }) => !paused).length);
  await his.getByRole("button", { name: "语音，1秒" }).click();
  const isCutOff = () => player.evaluate(([sound]) => sound?.paused && !sound.ended && sound.currentTime > 0);
  await expect.poll(isCutOff).toBe(true); // playback stops at the stated length, though the file is longer
  await voice.click();
  await expect.poll(sounds).toBe(1);
  await hers.getByRole("article").last().click({ button: "right" });
  await hers.getByRole("button", { name: "撤回" }).click();
  await expect(voice).toBeHidden();
  await expect.poll(sounds).toBe(0);
});

test("a damaged picture is not sent, and offers no second try", async ({ service }) => {
  const [ann, ben] = [await service.person(), await service.person()];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const page = await ann.open(`/userChat/private/${ben.uid}/x`);
  const chooser = page.waitForEvent("filechooser");
  await page.getByRole("button", { name: "图片" }).click();
  const whole = await sharp({ create: { width: 900, height: 900, channels: 3, background: "#9956d4" } })
    .jpeg()
    .toBuffer();
  const buffer = whole.subarray(0, whole.length / 2);
  await (await chooser).setFiles({ name: "half.jpg", mimeType: "image/jpeg", buffer });
  await expect(page.getByText("图片已损坏，无法发送")).toBeVisible();
  await expect(page.getByRole("img", { name: "图片" })).toHaveCount(0);
  await expect(page.getByRole("button", { name: "发送失败，点击重发" })).toHaveCount(0);
});
