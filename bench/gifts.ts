import { chromium, type Page } from "@playwright/test";
import { type Person, Service, startService } from "../e2e/service";
import { chromium as installed } from "../tools/chromium.mjs";
import { busyFor, type Figure, median } from "./figure";

const seconds = 8;
const evening = 1000;
/** Four that fly from seat to seat, and one that fills the screen. */
const gifts = [1, 7, 8, 11, 17];
/** So much faster runs the time of the page that sees a whole evening: one gift takes five seconds. */
const haste = 20;

/** The parts of a flight take less time, and animations see a clock that runs ahead. */
function hurry(haste: number) {
  const parts = [1000, 1500, 15_000, 20_000];
  const [post, frame, animate] = [Worker.prototype.postMessage, requestAnimationFrame, Element.prototype.animate];
  Worker.prototype.postMessage = function (message, options) {
    const [id, ms] = Array.isArray(message) ? message : [];
    post.call(this, parts.includes(ms) ? [id, ms / haste] : message, options as StructuredSerializeOptions);
  };
  globalThis.requestAnimationFrame = (draw) => frame((now) => draw(now * haste));
  Element.prototype.animate = function (frames, options) {
    const animation = animate.call(this, frames, options);
    animation.playbackRate = haste;
    return animation;
  };
}

/** Milliseconds from a tap to a picture on the screen that has a gift in it. */
const openSheet = (page: Page) =>
  page.evaluate(async () => {
    const frame = () => new Promise(requestAnimationFrame);
    const find = (text: string) => document.querySelector<HTMLElement>(`[aria-label="${text}"]`);
    const start = performance.now();
    find("送礼物")?.click();
    while (!document.querySelector("[role=dialog] li img")) await frame();
    await frame();
    return performance.now() - start;
  });

async function closeSheet(page: Page) {
  await page.keyboard.press("Escape");
  await page.getByRole("dialog").waitFor({ state: "detached" });
}

export default async (): Promise<Figure[]> => {
  const [program, ports] = await startService();
  const browser = await chromium.launch({ executablePath: installed() ?? "" });
  const service = new Service(ports, browser);
  const guests: Person[] = [];
  for (let guest = 0; guest < 9; guest++) guests.push(await service.person({ name: `客人${guest}` }));
  const [host, ...others] = guests as [Person, ...Person[]];
  const { rid } = await service.call("room", { owner: host.uid, seats: 8, package: 1 });
  for (const { uid } of guests) await service.call("member", { rid, uid, act: "enter" });
  for (const { uid } of others) await service.call("member", { rid, uid, act: "sit" });

  /** From everybody in turn to all others on the seats. */
  const give = (turn: number) => {
    const { uid } = others[turn % others.length] ?? host;
    return service.call("member", { rid, uid, act: "give", gift: gifts[turn % gifts.length] ?? 1 });
  };
  const slow = async (page: Page) => {
    const tools = await page.context().newCDPSession(page);
    await tools.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  };

  const viewer = await service.person();
  const page = await viewer.open(`/room/${rid}`);
  await page.getByText("安全提示").waitFor();
  const first = await openSheet(page);
  const times = [];
  for (let round = 0; round < 9; round++) {
    await closeSheet(page);
    times.push(await openSheet(page));
  }
  await closeSheet(page);

  await slow(page);
  const giving = (async () => {
    for (let turn = 0; turn < 20; turn++) {
      void give(turn);
      await new Promise((done) => setTimeout(done, 50));
    }
  })();
  const { frames, longest } = await busyFor(page, seconds);
  await giving;
  await page.context().close();

  const hasty = await viewer.open(`/room/${rid}`);
  await hasty.getByText("安全提示").waitFor();
  await hasty.evaluate(hurry, haste);
  const memory = await hasty.context().newCDPSession(hasty);
  const flying = () => hasty.evaluate(() => document.querySelectorAll("[src*='.s.png'], svg image").length);
  /** What is in use once all have landed. */
  const watch = async (count: number) => {
    for (let turn = 0; turn < count; turn++) {
      await give(turn);
      await hasty.waitForTimeout(5000 / 3 / haste);
    }
    for (let quiet = 0; quiet < 10; quiet = (await flying()) ? 0 : quiet + 1) await hasty.waitForTimeout(200);
    await memory.send("HeapProfiler.collectGarbage");
    return (await memory.send("Runtime.getHeapUsage")).usedSize / 1e6;
  };
  const before = await watch(200); // what is loaded once does not count
  const grown = (await watch(evening)) - before;
  await browser.close();
  program.kill("SIGKILL");
  return [
    { name: "frames a second, twenty gifts within one second", value: frames / seconds, unit: "/s", least: 55 },
    { name: "the longest task meanwhile", value: longest, unit: "ms", limit: 50 },
    { name: `memory that ${evening.toLocaleString("en")} gifts leave behind`, value: grown, unit: "MB", limit: 1 },
    { name: "from the tap to the gifts, for the first time", value: first, unit: "ms" },
    { name: "from the tap to the gifts", value: median(times), unit: "ms", limit: 100 },
  ];
};
