// measures the demo chat

import { chromium } from "@playwright/test";
import { createServer } from "vite";

/**
 * Serves no page: this Vite only compiles the TypeScript helpers that are loaded below.
 */
const vite = await createServer({ server: { middlewareMode: true, ws: false }, appType: "custom", logLevel: "error" });
const { buildDemo, serveDemo, demoAddress } = await vite.ssrLoadModule("/e2e/toolkit/demoPage.ts");
const { fingerOn } = await vite.ssrLoadModule("/e2e/finger.ts");
const files = await buildDemo();
const browser = await chromium.launch({ executablePath: "/usr/bin/chromium" });
const page = await browser.newPage({ viewport: { width: 390, height: 844 }, hasTouch: true });
page.on("pageerror", (e) => console.log("ERR", e.message));
page.on("console", (m) => console.log(m.type(), m.text()));
await serveDemo(page, files);
await page.goto(`${demoAddress}/chat`);
await page.waitForSelector("[data-row]");
// An optional argument slows the processor down: 4 makes it four times slower.
if (process.argv[2]) {
  const s = await page.context().newCDPSession(page);
  await s.send("Emulation.setCPUThrottlingRate", { rate: Number(process.argv[2]) });
}
const finger = await fingerOn(page);
const state = () =>
  page.evaluate(() => {
    // In a reversed column `scrollTop` is 0 at the newest message and becomes negative towards
    // older ones.
    const list = [...document.querySelectorAll("div")].find((d) => getComputedStyle(d).flexDirection === "column-reverse");
    const rows = [...document.querySelectorAll("[data-row^=chat]")];
    // `rows` counts what is in the document, `seen` only what touches the screen, which is 844
    // high as in the viewport above.
    const seen = rows.filter((r) => {
      const b = r.getBoundingClientRect();
      return b.bottom > 0 && b.top < 844;
    });
    return {
      top: Math.round(list.scrollTop),
      height: list.scrollHeight,
      rows: rows.length,
      seen: `${seen[0]?.dataset.row} ${seen.at(-1)?.dataset.row}`,
    };
  });
console.log(await state());
// Records inside the page, so that calls from here do not distort the times: the gap between
// frames, and the longest task that blocked the page.
await page.evaluate(() => {
  globalThis.frames2 = [];
  let last = performance.now();
  globalThis.longest = 0;
  new PerformanceObserver((l) => {
    for (const e of l.getEntries()) longest = Math.max(longest, e.duration);
  }).observe({ type: "longtask" });
  const tick = (now) => {
    frames2.push(now - last);
    last = now;
    requestAnimationFrame(tick);
  };
  requestAnimationFrame(tick);
});
const _t = Date.now();
// The finger moves down, which brings up older messages. The state is printed after every eighth
// swipe.
for (let n = 0; n < 40; n++) {
  await finger.swipe([195, 250], [195, 800], 60);
  await page.waitForTimeout(150);
  if (n % 8 === 7) console.log(await state());
}
/**
 * Each report empties the record, so the next one covers only what follows. The first two gaps are
 * dropped. 120 gaps that add up to 2000 ms give 60 frames per second.
 */
const report = () =>
  page.evaluate(() => {
    const f = frames2.splice(0).slice(2);
    const r = {
      frames: f.length,
      fps: Math.round((1000 * f.length) / f.reduce((a, b) => a + b, 0)),
      worst: Math.round(Math.max(...f)),
      longest,
    };
    longest = 0;
    return r;
  });
console.log("up", await report());
await page.waitForTimeout(1500);
// Discards the frames of the pause, which would otherwise count as part of the way down.
await report();
for (let n = 0; n < 30; n++) {
  await finger.swipe([195, 800], [195, 250], 60);
  await page.waitForTimeout(150);
  if (n % 8 === 7) console.log(await state());
}
console.log("down", await report());
await browser.close();
await vite.close();
process.exit();
