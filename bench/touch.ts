import { chromium } from "@playwright/test";
import { fingerOn } from "../e2e/finger";
import { buildDemo, demoAddress, serveDemo } from "../e2e/toolkit/demoPage";
import { chromium as installed } from "../tools/chromium.mjs";
import { type Figure, framesKept } from "./figure";

/** On a processor that is four times slower: how many of sixty frames a second show what a finger moves. */
export default async (): Promise<Figure[]> => {
  const browser = await chromium.launch({ executablePath: installed() ?? "" });
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, hasTouch: true });
  await serveDemo(page, await buildDemo());
  const devtools = await page.context().newCDPSession(page);
  await devtools.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const finger = await fingerOn(page);

  await page.goto(`${demoAddress}/people`);
  await page.locator("[data-row=person3]").waitFor();
  await page.waitForTimeout(500);
  const list = await framesKept(page, () =>
    devtools.send("Input.synthesizeScrollGesture", { x: 195, y: 500, yDistance: -12_000, speed: 3000 }),
  );

  await page.goto(`${demoAddress}/tabs`);
  await page.getByText("礼物").click();
  await page.getByRole("dialog").waitFor();
  await page.waitForTimeout(1000);
  await finger.down(195, 270);
  await finger.move([195, 270], [195, 300], 100);
  const sheet = await framesKept(page, async () => {
    await finger.move([195, 300], [195, 700], 800);
    await finger.move([195, 700], [195, 300], 800);
  });
  await finger.up();
  await browser.close();
  return [
    { name: "frames kept while 5,000 rows scroll", value: list, unit: "%", least: 95 },
    { name: "frames kept while a sheet is dragged", value: sheet, unit: "%", least: 95 },
  ];
};
