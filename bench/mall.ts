/*
 * Times how fast a bag with hundreds of things appears, and then how smoothly the shop follows a
 * finger. The service's answer is intercepted and its list is stretched, so the page has to draw
 * far more than the person owns. The bag is opened repeatedly at full processor speed, and its
 * last opening stays on the screen for the swipe. Only then is the processor slowed down.
 */
import { fingerOn } from "../e2e/finger";
import { measureFramePercentage, median } from "./figure";
import { inBrowser } from "./tools/inBrowser";

const things = 300;

/** Opens a full bag, and swipes through the shop with the processor slowed down four times. */
export default inBrowser(async (service) => {
  const ann = await service.person({ vip: 12 });
  for (const cid of [3, 6, 51, 61, 101, 1001, 1008]) await service.call("put", { uid: ann.uid, cid });
  const page = await ann.open("/?gallery");
  await page.waitForFunction(() => "gallery" in globalThis);
  // Must be in place before the bag is first opened, or that round would show the short list.
  await page.route("**/account/vipnew*", async (route) => {
    const { host } = new URL(route.request().url());
    const url = route.request().url().replace("api.quorin.localhost", "127.0.0.1"); // Node.js cannot resolve the name
    // The connection goes to the loopback address, while the host header still names the host that
    // the page asked for.
    const response = await route.fetch({ url, headers: { ...route.request().headers(), host } });
    const reply = await response.json();
    const { commodities } = reply.data;
    // Repeats the things of the real answer under new ids from 0 to 299. If it held seven, thing 7
    // would be a copy of thing 0 with the id "7".
    reply.data.commodities = Array.from({ length: things }, (_, at) => ({
      ...commodities[at % commodities.length],
      id: `${at}`,
    }));
    await route.fulfill({ response, json: reply });
  });

  /** The time from the response until the bag is shown. */
  const openBag = () =>
    page.evaluate(async () => {
      const frame = () => new Promise(requestAnimationFrame);
      void gallery.getManager("vip").show();
      while (!document.querySelector("[data-place] main li img")) await frame();
      await frame();
      // Earlier rounds may have left entries for the same address, so the newest one is taken. Its
      // `responseEnd` is on the same clock as `performance.now()`.
      const answer = performance.getEntriesByType("resource").findLast(({ name }) => name.includes("account/vipnew"));
      return performance.now() - (answer as PerformanceResourceTiming).responseEnd;
    });
  const times = [];
  for (let round = 0; round < 7; round++) {
    // There is nothing to close before the first round, and nothing closes the bag after the last
    // one.
    if (round) await page.evaluate(() => gallery.stack.back());
    await page.waitForTimeout(1000);
    times.push(await openBag());
  }
  await page.getByRole("tab", { name: "商城" }).tap();
  await page.waitForTimeout(2000); // until the neighbouring pages are drawn
  const slow = await page.context().newCDPSession(page);
  await slow.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const finger = await fingerOn(page);
  const kept = await measureFramePercentage(page, async () => {
    // The finger stays down through all three moves, so they form a single gesture that ends where
    // it began, at 195.
    await finger.down(195, 500);
    await finger.move([195, 500], [20, 500], 600);
    await finger.move([20, 500], [370, 500], 1200); // back to the previous page
    await finger.move([370, 500], [195, 500], 600);
    await finger.up();
  });
  // The first opening is left out of the median.
  return [
    { name: `a bag of ${things} things, from the answer on`, value: median(times.slice(1)), unit: "ms", limit: 100 },
    { name: "frames kept while a finger swipes through the mall", value: kept, unit: "%", min: 92 },
  ];
});
