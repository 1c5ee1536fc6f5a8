/*
 * Measures how fast a skill's page opens from its owner's page, and how smoothly it then scrolls.
 * The row is tapped seven times at normal speed, and the median counts. Only then is the processor
 * slowed down, so the throttling does not touch the first figure.
 */
import { waitUntilStill } from "../e2e/finger";
import { measureFramePercentage, median } from "./figure";
import { inBrowser } from "./tools/inBrowser";

/** The page of a skill with 500 ratings, with the processor slowed down four times while it scrolls. */
export default inBrowser(async (service) => {
  const ben = await service.person();
  const way = { cid: 23, type: "online" as const, price: 2000, free: 0, minPrice: 0, past: 700 };
  await service.call("learn", { uid: ben.uid, cid: 2, ways: [way] });
  const page = await (await service.person()).open(`/image/${ben.uid}`);
  const row = page.getByRole("button", { name: "王者荣耀" });

  const waits: number[] = [];
  for (let time = 0; time < 7; time++) {
    await waitUntilStill(page);
    waits.push(
      await row.evaluate(async (row) => {
        // The clock starts and stops inside the page, so the way between the test and the browser
        // is not part of the time.
        const start = performance.now();
        (row as HTMLElement).click();
        while (!document.querySelector("[data-cover]")) await new Promise(requestAnimationFrame);
        return performance.now() - start;
      }),
    );
    await waitUntilStill(page);
    // Six returns for seven taps: the last visit stays open for the scrolling below.
    if (time < 6) await page.getByRole("button", { name: "返回" }).last().tap();
  }

  await page.getByText("评论(560)").waitFor();
  const devtools = await page.context().newCDPSession(page);
  await devtools.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  await page.waitForTimeout(1000);
  // The negative distance scrolls towards the end of the page: 10,000 pixels at 3,000 per second
  // take about 3.3 seconds.
  const scroll = { x: 195, y: 600, yDistance: -10_000, speed: 3000 };
  const kept = await measureFramePercentage(page, () => devtools.send("Input.synthesizeScrollGesture", scroll));
  return [
    { name: "from a tap to a skill's page", value: median(waits), unit: "ms", limit: 100 },
    { name: "frames kept while 500 ratings scroll", value: kept, unit: "%", min: 92 },
  ];
});
