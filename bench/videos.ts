/*
 * Measures how long a user waits for the next video after a swipe. Listeners in the page take the
 * time at the end of each touch and add one entry to `swipes` when another video shows a frame.
 * The test swipes nine times and waits for each entry before it goes on.
 */
import { fingerOn } from "../e2e/finger";
import { median } from "./figure";
import { inBrowser } from "./tools/inBrowser";

declare const swipes: number[];

/** The times from the end of each swipe until the next video plays, in milliseconds. */
function timeSwipes() {
  Object.assign(globalThis, { swipes: [] });
  let before: HTMLVideoElement | undefined;
  // Remembers the video that plays as the finger comes down, so that `look` does not take it for
  // the next one.
  addEventListener("touchstart", () => (before = [...document.querySelectorAll("video")].find(({ paused }) => !paused)));
  addEventListener("touchend", () => {
    const end = performance.now();
    const look = () => {
      const next = [...document.querySelectorAll("video")].find((video) => !video.paused && video !== before);
      // Playing alone is not enough: the time is taken when a frame of the video is presented.
      if (next) next.requestVideoFrameCallback(() => swipes.push(performance.now() - end));
      else requestAnimationFrame(look);
    };
    look();
  });
}

const args = ["--autoplay-policy=no-user-gesture-required"];

export default inBrowser(async (service) => {
  const page = await (await service.person()).open();
  await page.getByRole("tab", { name: "发现" }).click();
  await page.getByRole("button", { name: "颜值大神" }).click();
  await page.locator("main [data-flight]").first().click();
  // Both a missing video and a time of 0 count as false, so this waits until the first video has
  // moved on.
  await page.waitForFunction(() => document.querySelector("video")?.currentTime);
  await page.evaluate(timeSwipes);
  const finger = await fingerOn(page);
  for (let count = 1; count <= 9; count++) {
    await finger.swipe([300, 500], [180, 500], 100);
    await page.waitForFunction((count) => swipes.length === count, count);
    await page.waitForTimeout(1000); // the user watches the video for a second
  }
  const times = await page.evaluate(() => swipes);
  return [{ name: "from a swipe to the next video", value: median(times), unit: "ms", limit: 300 }];
}, args);
