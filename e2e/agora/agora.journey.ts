/*
 * Drives phones in real browsers against the simulated voice provider and checks who hears whom by
 * the pitch of the sound that arrives. Each phone's microphone gets a frequency of its own, such
 * as 440 or 1200, so `expectHearing(benPage, 440)` tells whether the first user's voice reaches
 * the second. The `gateway` fixture produces the failures: refused tokens, a dead network, a ban
 * and an ended token. The first test opens no page and only reads the built files.
 */
import { readdirSync, readFileSync } from "node:fs";
import type { Page } from "@playwright/test";
import { createFriends, expectHearing, openCall, openPhone, tap } from "../call/calling";
import { expect } from "../journey";
import type { Phone } from "../link/phone";
import { programFolder } from "../service";
import { test } from "./harness";

declare const phone: Phone;

const speaker = (page: Page) => page.locator("[data-speaks=true]");
/**
 * `void` drops the method's result, so `evaluate` neither waits for a promise from it nor tries to
 * send its value back.
 */
const enter = (page: Page, rid: number) =>
  page.evaluate((rid) => void gallery.getManager("room").openChatRoomScreenShow(rid), rid);

test("only a build for the voice provider contains its SDK, and no phone installs it in advance", () => {
  const filesWithSdk = (client: string) =>
    readdirSync(`${programFolder}/${client}/assets`).filter(
      (name) => name.endsWith(".js") && readFileSync(`${programFolder}/${client}/assets/${name}`, "utf8").includes("sd-rtn.com"),
    );
  expect(filesWithSdk("client")).toEqual([]);
  const [sdk = "", ...rest] = filesWithSdk("agora-client");
  // Putting the array together again checks count and name in one step: no match gives `[""]`, a
  // second file gives two entries, and both fail.
  expect([sdk, ...rest]).toEqual([expect.stringMatching(/^AgoraTransport/)]);
  expect(readFileSync(`${programFolder}/agora-client/sw.js`, "utf8")).not.toContain(sdk);
});

test("a room hears a user whom the voice provider has refused at first, also after a reconnect", async ({
  service,
  script,
  gateway,
}) => {
  const [ann, ben] = await createFriends(service, "阿柚", "北岛");
  const { rid } = await service.call("room", { owner: ben.uid, seats: 9 });
  const [annPage, benPage] = await Promise.all([openPhone(ann, script, 440), openPhone(ben, script, 1200, `/room/${rid}`)]);
  const hasSdk = () =>
    expect.poll(() =>
      annPage.evaluate(() => performance.getEntriesByType("resource").some(({ name }) => name.includes("AgoraTransport"))),
    );
  // The SDK may load only once a room needs it. The same check turns true further down, after she
  // has joined.
  await hasSdk().toBe(false);
  // Has to come before she enters, because the gateway looks at `refused` when it answers the
  // phone's request for a server.
  gateway.refused.add(ann.uid);
  await enter(annPage, rid);
  await expect(annPage.getByText("语音连接失败")).toBeVisible();
  gateway.refused.clear();
  await service.call("cut", { port: "room" }); // the room's next connection has a new token
  await tap(annPage, "3号麦");
  await expectHearing(benPage, 440).toBe(true);
  await hasSdk().toBe(true);
  for (const page of [annPage, benPage]) await expect(speaker(page)).toContainText("阿柚");

  await tap(annPage, "闭麦");
  await expectHearing(benPage, 440).toBe(false);
  await expect(speaker(benPage)).toHaveCount(0);
  await tap(annPage, "开麦");
  await expectHearing(benPage, 440).toBe(true);

  await tap(annPage, "返回"); // she stays in the room, which is now a small window
  await expect(annPage.getByRole("button", { name: /^回到/ })).toBeVisible();
  // Closes the sockets and the peer connections together. The gateway also answers a later
  // `rejoin_v3` with a failure, so the voice returns only after a complete new join.
  await gateway.setOnline(false);
  for (const page of [annPage, benPage]) await expect(page.getByText("网络连接中断，正在重试").first()).toBeVisible();
  await expectHearing(benPage, 440).toBe(false);
  await gateway.setOnline(true);
  await expectHearing(benPage, 440).toBe(true);
  await service.call("member", { rid, uid: ann.uid, act: "stand" });
  await expectHearing(benPage, 440).toBe(false);
});

test("a guest whose browser blocks sound hears the host and his song after a tap, until the provider bans the host", async ({
  service,
  script,
  gateway,
}) => {
  const [ann, ben] = await createFriends(service, "阿柚", "北岛");
  const { rid } = await service.call("room", { owner: ann.uid });
  const [annPage, benPage] = await Promise.all([openPhone(ann, script, 440, `/room/${rid}`), openPhone(ben, script, 1200)]);
  await expect(annPage.getByRole("log")).toContainText("阿柚");
  await service.call("member", { rid, uid: ann.uid, act: "sit" });
  // Imitates a browser that rejects playback until the user touches the page. It must be in place
  // before she enters the room, where the sound starts. The first `pointerdown` puts the real
  // `play` back, which was taken from the prototype before the replacement.
  await benPage.evaluate(() => {
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = async () => {
      throw new DOMException("No touch yet", "NotAllowedError");
    };
    addEventListener("pointerdown", () => Object.assign(HTMLMediaElement.prototype, { play }));
  });
  await enter(benPage, rid);
  await expect(benPage.getByText("点一下屏幕，打开声音")).toBeVisible();
  await benPage.touchscreen.tap(200, 20);
  await expect(benPage.getByText("点一下屏幕，打开声音")).toHaveCount(0);
  await expectHearing(benPage, 440).toBe(true);

  await tap(annPage, "房间操作");
  await annPage.getByRole("dialog").getByText("音乐", { exact: true }).tap();
  await annPage.getByRole("textbox", { name: "搜索歌曲" }).fill("标准音 A5");
  await annPage.keyboard.press("Enter");
  await annPage.getByRole("button", { name: "标准音 A5" }).tap();
  await expectHearing(benPage, 880).toBe(true);
  // The song at 880 must be mixed with the host's voice at 440, not replace it. Below, the volume
  // slider silences only the song.
  await expectHearing(benPage, 440).toBe(true);
  await tap(annPage, "音乐音量");
  await annPage.getByRole("slider", { name: "音乐音量" }).fill("0");
  await expectHearing(benPage, 880).toBe(false);

  // The new pitch tells the new microphone from the old one: hearing 2000 proves that the phone
  // has switched, which 440 could not.
  await annPage.evaluate(() => {
    phone.setMicrophone(2000);
    phone.unplug();
  });
  await expectHearing(benPage, 2000).toBe(true);
  gateway.ban(ann.uid);
  await expectHearing(benPage, 2000).toBe(false);
  await tap(annPage, "取消");
  await tap(annPage, "返回");
  // Mutes and opens the microphone again while the connection is gone, since the warning is
  // expected when she opens it.
  for (const name of ["闭麦", "开麦"]) await tap(annPage, name);
  await expect(annPage.getByText("语音还没有连上，别人听不到你")).toBeVisible();
});

test("two friends talk in a call through the voice provider until the token of one ends", async ({
  service,
  script,
  gateway,
}) => {
  const [ann, ben] = await createFriends(service, "阿柚", "北岛");
  const [annPage, benPage] = await Promise.all([openPhone(ann, script, 440), openPhone(ben, script, 1200)]);
  await openCall(annPage, ben);
  await tap(benPage, "接听");
  await expectHearing(benPage, 440).toBe(true);
  await expectHearing(annPage, 1200).toBe(true);
  await expect(annPage.getByText(/^00:\d\d$/)).toBeVisible();

  // Only one of the two loses her token, yet the call has to close on both phones.
  gateway.endToken(ann.uid);
  await expect(annPage.getByText("语音通话中")).toHaveCount(0);
  await expect(benPage.getByText("语音通话中")).toHaveCount(0);
});
