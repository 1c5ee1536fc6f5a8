/*
 * Checks the voice channel from end to end with real audio: each simulated phone sends a tone of
 * its own pitch, and the others look for that pitch in what they receive. The first tests drive
 * the phone script directly in a bare page, the last two load it into the app and go through its
 * rooms. Connections are cut on purpose, to see who is heard again afterwards and who must stay
 * silent.
 */
import type { Page } from "@playwright/test";
import { expect, type Person, type Service } from "../journey";
import { openPhone, test } from "./harness";
import type { Phone } from "./phone";

declare const phone: Phone;

/**
 * Sets the microphone before joining, so that the join already finds the tone. Without a pitch,
 * the simulated browser refuses the microphone.
 */
async function talk(service: Service, script: string, stay: [token: string, channel: string, uid: number], pitch?: number) {
  const page = await openPhone(service, script);
  await page.evaluate((pitch) => phone.setMicrophone(pitch), pitch);
  await page.evaluate((stay) => phone.join(...stay), stay);
  return page;
}
/**
 * Looks at a single frequency bin, so the pitches in a test must lie well apart. At 48 kHz, 440
 * falls into bin 75 (440 * 8192 / 48000), 1200 into bin 205 and 2000 into bin 341.
 */
const hears = (page: Page, pitch: number) => expect.poll(() => page.evaluate((pitch) => phone.hears(pitch), pitch));
/**
 * The page never clears its events, so a count covers everything since the join.
 */
const told = (page: Page, type: string) => page.evaluate((type) => phone.events.filter((event) => event.type === type), type);

test("two people hear each other, also after a reconnect, until their call ends", async ({ service, script }) => {
  const { channelName, tokens } = await service.call("call", { uids: [1, 2] });
  const ann = await talk(service, script, [tokens[0], channelName, 1], 440);
  const ben = await talk(service, script, [tokens[1], channelName, 2], 1200);
  await hears(ann, 1200).toBe(true);
  await hears(ben, 440).toBe(true);
  // Nobody gets his own voice back.
  await expect.poll(() => ben.evaluate(() => phone.hears(1200))).toBe(false);
  await expect
    .poll(() => told(ben, "onAudioVolumeIndication"))
    .toContainEqual(
      expect.objectContaining({ message: { speakers: expect.arrayContaining([{ uid: 1, volume: expect.any(Number) }]) } }),
    );

  // The address is read anew for each VoiceConnection, so the change leaves the open connection
  // alone and takes effect with the next one.
  await ann.evaluate(() => (phone.service = phone.service.replace("//api.", "//api.b."))); // the service moves while she talks
  // Has to listen before the cut, or a quick reconnect could be missed.
  const isThere = ann.waitForEvent("websocket", (line) => line.url().includes("//api.b."));
  await service.call("cut", { port: "api" });
  await isThere;
  await expect.poll(() => told(ben, "onConnectionInterrupted")).toHaveLength(1);
  await hears(ben, 440).toBe(true);
  await hears(ann, 1200).toBe(true);

  await ann.evaluate(() => phone.play(2000));
  await hears(ben, 2000).toBe(true);
  // The tune is added to the microphone's tone and does not replace it.
  await hears(ben, 440).toBe(true);

  await service.call("endCall", { channelName });
  await hears(ben, 440).toBe(false);
});

test("a user without a microphone can listen, also to simulated people", async ({ service, script }) => {
  const { channelName, tokens } = await service.call("call", { uids: [1, 2] });
  const page = await talk(service, script, [tokens[0], channelName, 1]);
  await expect.poll(() => told(page, "onJoinChannelSuccess")).toHaveLength(1);
  // The refused microphone is reported exactly once, and the join succeeds all the same.
  await expect.poll(() => told(page, "onError")).toEqual([{ type: "onError", message: { code: 1027 } }]);
  await expect.poll(() => page.evaluate(() => phone.loud)).toBe(false);
  // Awaited only after the poll, because the voice has to be caught while the clip plays. One look
  // covers 8192 samples, about 0.17 seconds at 48 kHz, hence the short interval.
  const speech = service.call("say", { channel: channelName, uid: 2, clip: "turn" });
  await expect.poll(() => page.evaluate(() => phone.loud), { intervals: [50] }).toBe(true);
  await speech;
});

test("a user whose browser blocks sound is asked for a tap, which starts the voices", async ({ service, script }) => {
  const { channelName, tokens } = await service.call("call", { uids: [1, 2] });
  // Does not use talk, because play has to be blocked after the page opens and before it joins.
  const page = await openPhone(service, script);
  await page.evaluate(() => {
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = async () => {
      throw new DOMException("No touch yet", "NotAllowedError");
    };
    addEventListener("pointerdown", () => Object.assign(HTMLMediaElement.prototype, { play }));
  });
  await page.evaluate((stay) => phone.join(...stay), [tokens[0], channelName, 1] as [string, string, number]);
  await expect(page.getByText("点一下屏幕，打开声音")).toBeVisible();
  await page.touchscreen.tap(200, 20);
  await expect(page.getByText("点一下屏幕，打开声音")).toHaveCount(0);
});

test("a wrong token opens no voice channel", async ({ service, script }) => {
  const { channelName } = await service.call("call", { uids: [1, 2] });
  const page = await talk(service, script, ["guessed", channelName, 1], 440);
  // Waiting for the error first gives the next check its meaning: an empty list would also pass
  // before the service had answered.
  await expect.poll(() => told(page, "onError")).toHaveLength(1);
  await expect.poll(() => told(page, "onJoinChannelSuccess")).toEqual([]);
});

test("a room hears a user who sits on a seat, and no longer once he has left it", async ({ service, script }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person()];
  const { rid } = await service.call("room", { owner: ben.uid, seats: 9 });
  const [seated, listener] = [await ann.open(), await ben.open()];
  for (const page of [seated, listener]) {
    await expect(page.getByRole("tab").first()).toBeVisible();
    // Runs before the room page's own scripts, so the app finds the replaced RTCPeerConnection
    // from the start.
    await page.context().addInitScript({ content: script });
    await page.goto(`${service.address}/room/${rid}`);
  }
  await seated.evaluate(() => phone.setMicrophone(440));
  const seat = seated.getByRole("button", { name: "3号麦" });
  await seat.click();
  await expect(seat).toContainText("阿柚");
  await hears(listener, 440).toBe(true);
  await service.call("member", { rid, uid: ann.uid, act: "stand" });
  await hears(listener, 440).toBe(false);
});

test("a user is never heard in a room without knowing it, even after a reconnect", async ({ service, script }) => {
  const [ann, ben, cat] = await Promise.all(["阿柚", "北岛", "小猫"].map((name) => service.person({ name })));
  // Tells the compiler that the three array elements exist.
  if (!ann || !ben || !cat) throw new Error("Three people");
  const { rid } = await service.call("room", { owner: ann.uid, property: "private" });
  const enter = async (person: Person, pitch: number) => {
    const page = await person.open("/?gallery");
    await page.addScriptTag({ content: script });
    await page.evaluate((pitch) => phone.setMicrophone(pitch), pitch);
    // With void, evaluate does not wait for the screen or try to return its result.
    await page.evaluate((rid) => void gallery.getManager("room").openChatRoomScreenShow(rid), rid);
    return page;
  };
  const annPage = await enter(ann, 440);
  const benPage = await enter(ben, 1200);
  await expect(benPage.getByText("大家能听到你说话")).toBeVisible();
  await hears(annPage, 1200).toBe(true);

  // Taps on the microphone button while offline count after the reconnect.
  const catPage = await enter(cat, 2000);
  await hears(annPage, 2000).toBe(true);
  // Ben is muted before the connection breaks, and his two taps while offline open and close the
  // microphone again. He must therefore come back muted, while Cat, who touched nothing, must be
  // heard again.
  await benPage.getByRole("button", { name: "闭麦" }).tap();
  for (const page of [benPage, catPage]) await page.context().setOffline(true);
  await service.call("cut", { port: "api", ms: 4000 });
  await expect(benPage.getByText("网络连接中断，正在重试").first()).toBeVisible();
  await benPage.getByRole("button", { name: "开麦" }).tap();
  await benPage.getByRole("button", { name: "闭麦" }).tap();
  for (const page of [benPage, catPage]) await page.context().setOffline(false);
  await expect(catPage.getByText("大家能听到你说话").first()).toBeVisible();
  // Cat's tone comes first, as proof that Ann receives voices again. Otherwise Ben's silence could
  // simply be that of a lost connection.
  await hears(annPage, 2000).toBe(true);
  await hears(annPage, 1200).toBe(false);
  await expect(benPage.getByRole("button", { name: "开麦" })).toBeVisible();
});
