import { chromium, type Page } from "@playwright/test";
import { type Ports, Service, startService } from "../e2e/service";
import { chromium as installed } from "../tools/chromium.mjs";
import type { Figure } from "./figure";
import { startSlowProxy } from "./tools/startSlowProxy";
import { waitForCachedBuild } from "./tools/waitForCachedBuild";
import { watchVoices } from "./tools/watchVoices";

declare const voices: RTCPeerConnection[];

/** A delay so long that the page's own work is negligible, and round trips can be counted. */
const counting = 3000;
/** The delay of a poor but common connection. */
const poor = 300;

/** Sends all requests of the page to these ports. */
function redirect(ports: Ports) {
  const change = () => {
    const start = document.getElementById("start");
    if (start) start.textContent = JSON.stringify({ ...JSON.parse(start.textContent), ports });
  };
  document.addEventListener("readystatechange", change, { once: true }); // changes the ports before the first script reads them
}

const hears = (page: Page) =>
  page.waitForFunction(() => voices.at(-1)?.connectionState === "connected", null, { timeout: 60_000 });

/** How many round trips, and how much time, pass before a user who enters a room hears its voices. */
export default async (): Promise<Figure[]> => {
  const [program, ports] = await startService();
  const browser = await chromium.launch({ executablePath: installed() ?? "", args: ["--allow-loopback-in-peer-connection"] });
  const service = new Service(ports, browser);
  const { uid } = await service.person();
  const { rid } = await service.call("room", { owner: uid, name: "小屋", type: "king" });
  await service.call("member", { rid, uid, act: "enter" });
  const speed = { opening: 0, delay: 0, bytesPerMs: 10_000 };
  const [api, log, room, app] = await Promise.all(
    [ports.api, ports.log, ports.room, ports.app].map((port) => startSlowProxy(port, speed)),
  );
  if (!api || !log || !room || !app) throw new Error("A line is missing");
  const lines = [api, log, room, app];
  const wait = async (page: Page, roundTrip: number, enter: () => Promise<unknown>) => {
    Object.assign(speed, { opening: roundTrip, delay: roundTrip });
    const begin = performance.now();
    await enter();
    await hears(page);
    const time = performance.now() - begin;
    Object.assign(speed, { opening: 0, delay: 0 });
    return time;
  };
  /** The time until the voices are heard after a tap on the room, and after opening a link to it. */
  const waits = async (roundTrip: number) => {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true });
    await context.addInitScript(watchVoices);
    await context.addInitScript(redirect, { api: api.port, log: log.port, room: room.port, app: app.port });
    const ticket = await service.call("ticket", { uid: (await service.person()).uid });
    const page = await context.newPage();
    await page.goto(`http://api.quorin.localhost:${api.port}/?as=${ticket}`);
    await page.evaluate(waitForCachedBuild);
    const tap = await wait(page, roundTrip, () => page.locator("li button", { hasText: "小屋" }).first().click());
    await page.goto("about:blank");
    for (const line of lines) line.drop();
    const link = await wait(page, roundTrip, () => page.goto(`http://api.quorin.localhost:${api.port}/room/${rid}`));
    await context.close();
    return { tap, link };
  };

  const counted = await waits(counting);
  const felt = await waits(poor);
  await browser.close();
  program.kill("SIGKILL");
  for (const line of lines) line.cut();
  return [
    { name: "round trips from the tap to the voices", value: Math.floor(counted.tap / counting), unit: "", limit: 4 },
    { name: "round trips from a link to the voices", value: Math.floor(counted.link / counting), unit: "", limit: 4 },
    { name: "from the tap to the voices on a poor line", value: felt.tap, unit: "ms", limit: 1900, waits: 4 * poor },
    { name: "from a link to the voices on a poor line", value: felt.link, unit: "ms", limit: 1900, waits: 4 * poor },
  ];
};
