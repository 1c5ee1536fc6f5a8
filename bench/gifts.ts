import type { Page } from "@playwright/test";
import { measureResponsiveness, median } from "./figure";
import { inBrowser } from "./tools/inBrowser";

const seconds = 8;
const evening = 1000;
/** Four gifts that fly from seat to seat, and one that fills the screen. */
const gifts = [1, 7, 8, 11, 17];
/** The factor by which time runs faster in the page that shows a whole evening. One gift takes five seconds. */
const haste = 50;

/** Shortens the timers of a gift's flight, and speeds up the clock of animations. */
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

/** The time from a tap until the sheet shows its gifts, in milliseconds. */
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

async function openOften(page: Page) {
  const times = [];
  for (let round = 0; round < 9; round++) {
    times.push(await openSheet(page));
    await page.keyboard.press("Escape");
    await page.getByRole("dialog").waitFor({ state: "detached" });
  }
  return { first: times[0] ?? 0, later: median(times.slice(1)) };
}

/** Sends a gift to the whole room. `turn` chooses which one. */
type Give = (turn: number) => Promise<void>;

/** Sends twenty gifts within a second, with the processor slowed down four times. */
async function burst(page: Page, give: Give) {
  const slow = await page.context().newCDPSession(page);
  await slow.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const giving = Array.from({ length: 20 }, async (_, turn) => {
    await new Promise((done) => setTimeout(done, turn * 50));
    await give(turn);
  });
  const [busy] = await Promise.all([measureResponsiveness(page, seconds), ...giving]);
  return busy;
}

/** The memory that stays in use after a thousand gifts, in megabytes. */
async function spend(page: Page, give: Give) {
  await page.evaluate(hurry, haste);
  const memory = await page.context().newCDPSession(page);
  const flying = () => page.evaluate(() => document.querySelectorAll("[src*='.s.png'], svg image").length);
  const usedAfter = async (count: number) => {
    for (let turn = 0; turn < count; turn++) {
      await give(turn);
      await page.waitForTimeout(5000 / 3 / haste);
    }
    for (let quiet = 0; quiet < 10; quiet = (await flying()) ? 0 : quiet + 1) await page.waitForTimeout(200);
    await memory.send("HeapProfiler.collectGarbage");
    return (await memory.send("Runtime.getHeapUsage")).usedSize / 1e6;
  };
  const before = await usedAfter(200); // the first gifts load all pictures, whose memory does not count
  return (await usedAfter(evening)) - before;
}

export default inBrowser(async (service) => {
  const host = await service.person();
  const { rid } = await service.call("room", { owner: host.uid, seats: 8, package: 1 });
  const guests: number[] = [];
  for (let guest = 0; guest < 8; guest++) {
    const { uid } = await service.person({ name: `客人${guest}` });
    for (const act of ["enter", "sit"] as const) await service.call("member", { rid, uid, act });
    guests.push(uid);
  }
  const give: Give = (turn) => service.call("give", { rid, uid: guests[turn % 8] ?? 0, gift: gifts[turn % gifts.length] ?? 0 });
  const viewer = await service.person();
  const enter = async () => {
    const page = await viewer.open(`/room/${rid}`);
    await page.getByText("安全提示").waitFor();
    await page.waitForTimeout(5000); // until the room has preloaded its files, and the user's own welcome is over
    return page;
  };

  const page = await enter();
  const { first, later } = await openOften(page);
  const { frames, longest } = await burst(page, give);
  await page.context().close();
  const grown = await spend(await enter(), give);
  return [
    { name: "frames a second, twenty gifts within one second", value: frames / seconds, unit: "/s", min: 55 },
    { name: "the longest task meanwhile", value: longest, unit: "ms", limit: 100 },
    { name: "memory that a thousand gifts leave behind", value: grown, unit: "MB", limit: 1 },
    { name: "from the first tap to the gifts", value: first, unit: "ms" },
    { name: "from any other tap to the gifts", value: later, unit: "ms", limit: 100 },
  ];
});
