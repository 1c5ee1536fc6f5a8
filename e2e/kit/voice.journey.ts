/*
 * This test follows a recording button through a long hold, a quick tap and the keyboard, and
 * checks the microphone itself as well as the texts. To do so it wraps `getUserMedia` in the page
 * and remembers the tracks it hands out. The helpers on `window` can then tell whether one is
 * live, stop the last one, or delay the next.
 */
import { fingerOn } from "../finger";
import { expect, goBack, test } from "../journey";

test("a user records a voice clip by holding a button, even if his finger slides off, and a quick tap leaves no microphone open", async ({
  service,
}) => {
  const page = await service.guest("/gallery/Inputs");
  const record = page.getByRole("button", { name: "录音" });
  await record.waitFor();
  await page.evaluate(() => {
    const devices = navigator.mediaDevices;
    const open = devices.getUserMedia.bind(devices);
    const tracks: MediaStreamTrack[] = [];
    const isListening = () => tracks.some((track) => track.readyState === "live");
    Object.assign(window, { isListening, takeAway: () => tracks.at(-1)?.stop(), slowness: 0 });
    // Reads `slowness` at each call, so the test can change the delay later. The tracks are noted
    // before the app gets the stream, so none can escape the check.
    devices.getUserMedia = async (wish) => {
      await new Promise((done) => setTimeout(done, (window as unknown as { slowness: number }).slowness));
      const stream = await open(wish);
      tracks.push(...stream.getTracks());
      return stream;
    };
  });
  const isListening = () => page.evaluate("isListening()");
  const finger = await fingerOn(page);
  const button = page.getByRole("dialog").getByRole("button");
  await record.tap();
  await expect(button).toHaveText("按住录音");
  const { x, y } = (await button.boundingBox()) ?? { x: 0, y: 0 };

  await finger.down(x + 50, y + 50);
  await expect(button).toHaveText("正在录音");
  await expect.poll(isListening).toBe(true);
  // The finger still holds the button, so going back must not end the recording or hide it.
  await goBack(page);
  await expect(page.getByText("录音中")).toBeVisible();
  await expect(page.getByText(/00:0[1-9]/)).toBeVisible();
  // Slides 250 pixels upwards, off the button. Lifting the finger there must still finish the
  // clip.
  await finger.move([x + 50, y + 50], [x + 50, y - 200], 100);
  await finger.up();
  await expect(page.getByText(/[1-9]秒，voice/)).toBeVisible();
  await expect.poll(isListening).toBe(false);
  await page.locator("audio").evaluate((audio: HTMLAudioElement) => audio.play());
  await expect.poll(() => page.locator("audio").evaluate((audio: HTMLAudioElement) => audio.currentTime)).toBeGreaterThan(0.5);

  // Now the microphone opens 300 ms after it is asked for, when the quick tap is already over. A
  // stream that arrives that late has to be closed again, although nobody holds the button any
  // more.
  await page.evaluate("slowness = 300");
  await record.tap();
  await expect(button).toHaveText("按住录音");
  await finger.tap(x + 50, y + 50);
  await expect(button).toHaveText("出错了");
  await expect(button).toHaveText("按住录音");
  await expect.poll(isListening).toBe(false);

  await button.press("Enter"); // a key is not held: the next press ends the recording
  // Waits until the clip has at least one second, so there is something to keep when the
  // microphone goes away.
  await expect(page.getByText(/00:0[1-9]/)).toBeVisible();
  await page.evaluate("takeAway()"); // simulates a phone call, which takes the microphone: the recording so far is kept
  await button.press("Enter");
  await expect(button).toHaveCount(0);
});
