/*
 * Checks music in a room from the listener's side: a host plays a test tone, and the guest's page
 * is asked whether it hears that pitch. `host` comes first, because `listener` needs the id of the
 * room it returns, and `find` then gives the button of a song to tap. The later tests turn to
 * songs that fail to load and to files brought from a second page, and judge these by what the
 * host reads.
 */
import { writeFileSync } from "node:fs";
import type { Page } from "@playwright/test";
import { expect, type Service } from "../journey";
import { test } from "../link/harness";
import type { Phone } from "../link/phone";
import type { Ports } from "../service";
import { killableService, killService, restartService, stopTime } from "../service/killableService";

/**
 * Declared for the callback in `hears`, which runs inside the page and not in the process of the
 * test.
 */
declare const phone: Phone;

/**
 * Returns a poll without a matcher, so a caller has to add `.toBe(true)` or `.toBe(false)` and
 * await it, or nothing is checked. The pitch is in hertz: the tone A5 is 880. It is passed as an
 * argument because a function sent to the page cannot see variables of the test.
 */
const hears = (page: Page, pitch: number) => expect.poll(() => page.evaluate((pitch) => phone.hears(pitch), pitch));

/** Opens the music page of a host who sits on a seat of his room. */
async function host(service: Service) {
  const ann = await service.person({ name: "阿柚" });
  const { rid } = await service.call("room", { owner: ann.uid });
  const page = await ann.open(`/room/${rid}`);
  await expect(page.getByRole("log")).toContainText("阿柚");
  // Waits for the name in the log first, so the host is in the room before the service seats him;
  // the next line then makes sure that his page knows of the seat before the menu opens.
  await service.call("member", { rid, uid: ann.uid, act: "sit" });
  await expect(page.getByRole("button", { name: "房主位 阿柚" })).toBeVisible();
  await page.getByRole("button", { name: "房间操作" }).tap();
  await page.getByRole("dialog").getByText("音乐", { exact: true }).tap();
  await expect(page.getByRole("heading", { name: "我的音乐" })).toBeVisible();
  return { rid, page };
}

/** Opens the room for a guest, whose page tells what he hears. */
async function listener(service: Service, script: string, rid: number) {
  const guest = await (await service.person()).open();
  await expect(guest.getByRole("tab").first()).toBeVisible();
  // An init script runs just in documents that load after it was added, so the room is opened
  // afterwards by a full page load with `goto`.
  await guest.context().addInitScript({ content: script });
  await guest.goto(`${service.address}/room/${rid}`);
  return guest;
}

async function find(page: Page, keyword: string) {
  await page.getByRole("textbox", { name: "搜索歌曲" }).fill(keyword);
  await page.keyboard.press("Enter");
  // A locator, not a finished search: the tap or check that uses it waits for the result. The name
  // matches a part of the label, so further words on the button do no harm.
  return page.getByRole("button", { name: keyword });
}

test("guests hear the song that a host finds and plays, also while he looks at other pages", async ({ service, script }) => {
  const { rid, page } = await host(service);
  const guest = await listener(service, script, rid);
  await page.evaluate(() => {
    const started = new WeakSet<HTMLMediaElement>();
    const { play } = HTMLMediaElement.prototype;
    // as in WebKit when a song loads for long: plays it only in a player that was started during the tap
    HTMLMediaElement.prototype.play = async function () {
      // A player without `src` passes and is remembered, so one that is started empty during the
      // tap may play the song later. A player whose first start already has a `src` is refused, as
      // it would be if the page created it after loading.
      if (this.src && !started.has(this)) throw new DOMException("Too late after the tap", "NotAllowedError");
      started.add(this);
      return play.call(this);
    };
  });
  const song = await find(page, "标准音 A5");
  await song.tap();
  await hears(guest, 880).toBe(true);
  await expect(page.getByText("00:04")).toBeVisible();

  const progress = page.getByRole("slider", { name: "播放进度" });
  // The slider takes a share of the length: with the 00:04 shown above, 0.7 is near 2.8 seconds,
  // which leaves little more than a second until the song starts over.
  await progress.fill("0.7");
  await expect(progress).toHaveAttribute("aria-valuetext", "00:00"); // the song plays from 70 % to its end, and starts again

  await page.getByRole("button", { name: "音乐音量" }).tap();
  await page.getByRole("slider", { name: "音乐音量" }).fill("0");
  // Asked of the guest, because the volume has to change what is sent into the room and not just
  // what the host hears.
  await hears(guest, 880).toBe(false);
  await page.getByRole("slider", { name: "音乐音量" }).fill("80");
  await hears(guest, 880).toBe(true);

  await page.getByRole("button", { name: "取消" }).tap();
  await expect(page.getByText("共1首")).toBeVisible();
  // One tap leaves the music page and one the room. `.last()` picks the button of the upper page
  // when the one below has its own.
  for (const _ of ["music", "room"]) await page.getByRole("button", { name: "返回" }).last().tap();
  const float = page.getByRole("button", { name: /^回到/ });
  await expect(float).toBeVisible();
  await page.waitForTimeout(1000); // a stopped song would still be heard for a moment
  await hears(guest, 880).toBe(true);

  await float.tap();
  await page.getByRole("button", { name: "房间操作" }).tap();
  await page.getByRole("dialog").getByText("音乐", { exact: true }).tap();
  // The page was opened anew, so this also shows that it takes hold of the song already playing
  // and does not begin with a fresh player.
  await page.getByRole("button", { name: "暂停" }).tap();
  await hears(guest, 880).toBe(false);
});

// The second type argument is for worker fixtures, so `program` belongs to the worker and not to a
// single test; `object` says that no test fixtures are added.
test.extend<object, { program: Ports }>(killableService)(
  "a song goes on after the service was killed",
  async ({ service, script }) => {
    const { rid, page } = await host(service);
    const guest = await listener(service, script, rid);
    await (await find(page, "标准音 A5")).tap();
    await hears(guest, 880).toBe(true);
    await Promise.all([page, guest].map(stopTime));
    killService();
    // Silence has to be seen before the restart, or the check after it could pass with sound from
    // before the kill.
    await hears(guest, 880).toBe(false);
    // The same ports are used again, so the addresses that both pages already hold stay valid.
    await restartService(service.ports);
    await hears(guest, 880).toBe(true);
    await expect(page.getByRole("button", { name: "暂停" })).toBeVisible();
  },
);

test("a host reads that a song cannot be loaded, and can try again", { tag: "@native" }, async ({ service, native }) => {
  const { page } = await host(service);
  if (native) {
    await (await find(page, "唱到一半的歌")).tap(); // a phone app can load this song, unlike a browser
    await expect(page.getByRole("button", { name: "暂停" })).toBeVisible();
  }
  // A browser fails on both songs, while the app has already loaded the first one above and is
  // left with one that fails.
  for (const name of native ? ["已经下架的歌"] : ["唱到一半的歌", "已经下架的歌"]) {
    const song = await find(page, name);
    await song.tap();
    await expect(page.getByRole("status").filter({ hasText: "下载出错了，请重试" })).toBeVisible();
    await expect(song).toHaveAttribute("aria-busy", "false");
    // The message must be gone before the next round, where it would otherwise pass for the answer
    // to the second song.
    await expect(page.getByRole("status").filter({ hasText: "下载出错了，请重试" })).toHaveCount(0);
  }
  await page.getByRole("button", { name: "取消" }).tap();
  // Songs that failed are not kept in the list, so it holds the one the app could load, or none in
  // a browser.
  await expect(page.getByText(`共${native ? 1 : 0}首`)).toBeVisible();
});

test("a host uploads songs from another device as long as his phone waits for them", async ({ service, browser }, journey) => {
  const { page } = await host(service);
  await page.getByRole("button", { name: "上传", exact: true }).tap();
  const address = await page.getByRole("button", { name: /^http/ }).innerText();
  const computer = await browser.newPage();
  await computer.goto(address);
  // The first name has a semicolon, a space and an ending in capitals, which must all come through
  // unchanged; the second has an ending that is refused.
  const files = ["晚风; 现场.MP3", "说明.txt"].map((name) => journey.outputPath(name));
  // `9 << 20` is 9,437,184 bytes, filled with the repeated letters "la".
  for (const file of files) writeFileSync(file, Buffer.alloc(9 << 20, "la")); // more than a connection buffers
  const bring = () => computer.locator("input").setInputFiles(files);
  await bring();
  await expect(page.getByText("晚风; 现场.MP3 上传完成")).toBeVisible();
  await expect(computer.getByRole("listitem")).toHaveText([/上传完成/, /只能上传这些文件mp3, m4a, aac, wav/]);
  // Neither promise is awaited at once: the watch must be running before the upload begins, and
  // the connection must be cut while the upload is still going on.
  const underWay = page.waitForFunction(() => document.querySelector("[role=progressbar]")); // shown for a few frames only
  const again = bring();
  await underWay;
  await service.call("cut", { port: "api", ms: 300 }); // the upload starts again at the same address
  await again;
  // One for each time the files were brought. The song itself is there once, as the list shows
  // below with 共1首.
  await expect(computer.getByText("上传完成")).toHaveCount(2);
  await expect(page.getByText(address)).toBeVisible();

  await page.getByRole("button", { name: "返回" }).last().tap();
  await expect(page.getByText("共1首")).toBeVisible();
  // The address works as long as the upload page is open. Leaving that page ends it, perhaps a
  // moment later, so the visit is repeated until it answers 404.
  await expect.poll(async () => (await computer.goto(address))?.status()).toBe(404);
  await computer.close();

  // The upload went by the ending of the name; that the content is no sound shows up just now,
  // when the file is played.
  await page.getByRole("button", { name: "晚风; 现场.MP3" }).tap();
  await expect(page.getByText("这个文件无法播放")).toBeVisible();
  await page.getByRole("button", { name: "移除" }).tap();
  await expect(page.getByText("共0首")).toBeVisible();
});
