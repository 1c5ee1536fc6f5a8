import { chromium, type Page } from "@playwright/test";
import { type Ports, Service, startService } from "../e2e/service";
import { chromium as installed } from "../tools/chromium.mjs";
import type { Figure } from "./figure";
import { isKept } from "./tools/isKept";
import { slowLine } from "./tools/slowLine";
import { watchVoices } from "./tools/watchVoices";

declare const voices: RTCPeerConnection[];

/** So slow that the page's own work takes no part in it. */
const roundTrip = 3000;

/** All that the page asks goes to these ports. */
function redirect(ports: Ports) {
  const change = () => {
    const start = document.getElementById("start");
    if (start) start.textContent = JSON.stringify({ ...JSON.parse(start.textContent), ports });
  };
  document.addEventListener("readystatechange", change, { once: true }); // before the first script
}

const hears = (page: Page) =>
  page.waitForFunction(() => voices.at(-1)?.connectionState === "connected", null, { timeout: 60_000 });

/** How often somebody who comes into a room waits for an answer before he hears its voices. */
export default async (): Promise<Figure[]> => {
  const [program, ports] = await startService();
  const browser = await chromium.launch({ executablePath: installed() ?? "", args: ["--allow-loopback-in-peer-connection"] });
  const service = new Service(ports, browser);
  const { uid } = await service.person();
  const { rid } = await service.call("room", { owner: uid, name: "小屋", type: "king" });
  await service.call("member", { rid, uid, act: "enter" });
  const speed = { opening: 0, delay: 0, bytesPerMs: 10_000 };
  const [api, log, room, app] = await Promise.all(
    [ports.api, ports.log, ports.room, ports.app].map((port) => slowLine(port, speed)),
  );
  if (!api || !log || !room || !app) throw new Error("A line is missing");
  const lines = [api, log, room, app];
  const roundTrips = async (page: Page, enter: () => Promise<unknown>) => {
    Object.assign(speed, { opening: roundTrip, delay: roundTrip });
    const begin = performance.now();
    await enter();
    await hears(page);
    const trips = Math.floor((performance.now() - begin) / roundTrip);
    Object.assign(speed, { opening: 0, delay: 0 });
    return trips;
  };

  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true });
  await context.addInitScript(watchVoices);
  await context.addInitScript(redirect, { api: api.port, log: log.port, room: room.port, app: app.port });
  const ticket = await service.call("ticket", { uid: (await service.person()).uid });
  const page = await context.newPage();
  await page.goto(`http://api.quorin.localhost:${api.port}/?as=${ticket}`);
  await page.evaluate(isKept);
  const afterTap = await roundTrips(page, () => page.locator("li button", { hasText: "小屋" }).first().click());
  await page.goto("about:blank");
  for (const line of lines) line.drop();
  const afterLink = await roundTrips(page, () => page.goto(`http://api.quorin.localhost:${api.port}/room/${rid}`));
  await browser.close();
  program.kill("SIGKILL");
  for (const line of lines) line.cut();
  return [
    { name: "round trips from the tap to the voices", value: afterTap, unit: "", limit: 4 },
    { name: "round trips from a link to the voices", value: afterLink, unit: "", limit: 4 },
  ];
};
