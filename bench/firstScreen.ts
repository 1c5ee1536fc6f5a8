import { type Browser, chromium } from "@playwright/test";
import { startService } from "../e2e/service";
import { chromium as installed } from "../tools/chromium.mjs";
import { type Figure, median } from "./figure";

const line = { offline: false, latency: 150, downloadThroughput: 1.6e6 / 8, uploadThroughput: 0.75e6 / 8 }; // fast 3G

/** A first visit of a mid-range phone: nothing is cached. */
async function visit(browser: Browser, address: string) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, isMobile: true, serviceWorkers: "block" });
  const page = await context.newPage();
  const phone = await context.newCDPSession(page);
  await phone.send("Network.enable");
  await phone.send("Network.emulateNetworkConditions", line);
  await phone.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const kinds = new Map<string, string>();
  let bytes = 0;
  phone.on("Network.responseReceived", ({ requestId, type }) => kinds.set(requestId, type));
  phone.on("Network.loadingFinished", ({ requestId, encodedDataLength }) => {
    if (/Script|Stylesheet/.test(kinds.get(requestId) ?? "")) bytes += encodedDataLength;
  });
  await page.addInitScript(() => {
    const look = () => {
      if (document.querySelector("[role=tab]")) requestAnimationFrame(() => performance.mark("usable"));
      else requestAnimationFrame(look);
    };
    look();
  });
  await page.goto(address, { waitUntil: "commit" });
  await page.waitForFunction(() => performance.getEntriesByName("usable").length);
  const seen = { bytes, ms: await page.evaluate(() => performance.getEntriesByName("usable")[0]?.startTime ?? 0) };
  await context.close();
  return seen;
}

export default async (): Promise<Figure[]> => {
  const [service, ports] = await startService();
  const browser = await chromium.launch({ executablePath: installed() ?? "" });
  const visits = [];
  for (let round = 0; round < 7; round++) visits.push(await visit(browser, `http://api.quorin.localhost:${ports.api}/`));
  await browser.close();
  service.kill();
  return [
    { name: "script and style, compressed", value: median(visits.map(({ bytes }) => bytes / 1000)), unit: "KB", limit: 130 },
    {
      name: "usable, fast 3G and a four times slower processor",
      value: median(visits.map(({ ms }) => ms / 1000)),
      unit: "s",
      limit: 1.5,
    },
  ];
};
