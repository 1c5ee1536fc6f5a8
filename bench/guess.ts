/*
 * Measures a drawing game in two throttled browser pages, one that draws and one that watches,
 * while extra visitors sit in the room and chat lines keep coming. A script injected before the
 * page's own ones leaves timestamps in a global `times`, and `draw` subtracts the lift of the
 * finger on one page from the last drawing on the other. The frame rate is taken on the drawing
 * page during the same strokes. After the browser and the service have stopped, the decoder is
 * timed alone in this process, so that neither competes with it for the processor.
 */
import { chromium, type Page } from "@playwright/test";
import { fingerOn } from "../e2e/finger";
import { Service, startService } from "../e2e/service";
import { chromium as installed } from "../tools/chromium.mjs";
import { gzip } from "../wire/trace/gzip";
import { TraceCodec } from "../wire/trace/TraceCodec";
import { type Figure, measureResponsiveness, median } from "./figure";

/**
 * Exists only inside the pages, where `watchStrokes` puts it. The declaration lets the callbacks
 * that `draw` sends there name it.
 */
declare const times: number[];

const audience = 20;
const strokes = 12;
/**
 * The duration of one swipe in milliseconds. The length of the frame measurement is derived from
 * it too.
 */
const drawing = 500;

/** Runs in the page before its scripts: `times` holds when the finger was last lifted, or when a canvas was last drawn on. */
function watchStrokes() {
  // Place 0 is the last lift, and place 1 the last drawing. `draw` reads place 0 from the first
  // phone and place 1 from the second.
  const times: number[] = [0, 0];
  // Adding the time origin makes the clocks of two pages comparable, as `performance.now()` alone
  // counts from the start of each page.
  const now = () => performance.timeOrigin + performance.now();
  const stroke: () => void = CanvasRenderingContext2D.prototype.stroke;
  CanvasRenderingContext2D.prototype.stroke = function () {
    stroke.call(this);
    // The time is taken in the next frame callback, so the wait for that frame counts as part of
    // the delay.
    requestAnimationFrame(() => void (times[1] = now()));
  };
  // Listens in the capture phase on the window, so that no handler further down can stop the event
  // first.
  addEventListener("pointerup", () => void (times[0] = now()), true);
  Object.assign(globalThis, { times });
}

/** Four players: the first draws on a phone, and the second watches on another one. */
async function table(service: Service) {
  const people = await Promise.all(["阿柚", "阿哲", "北岛", "桃桃"].map((name) => service.person({ name })));
  // Three of the four people are needed by name. The tuple type tells the compiler that these
  // places are filled.
  const [host, guest, talker] = people as [(typeof people)[0], (typeof people)[0], (typeof people)[0]];
  const { rid } = await service.call("room", { owner: host.uid, type: "guess", background: "guess" });
  const watchers = Array.from({ length: audience }, () => service.person());
  for (const { uid } of [...people, ...(await Promise.all(watchers))]) await service.call("member", { rid, uid, act: "enter" });
  const open = async (who: typeof host) => {
    const page = await service.guest("/sw.js");
    // An init script only affects later navigations, so it must be added before the page goes to
    // the room.
    await page.addInitScript(watchStrokes);
    await page.goto(`${service.address}/room/${rid}?as=${await service.call("ticket", { uid: who.uid })}`);
    await page.getByRole("button", { name: "2号麦" }).waitFor();
    const slow = await page.context().newCDPSession(page);
    await slow.send("Emulation.setCPUThrottlingRate", { rate: 4 });
    return page;
  };
  const [page, other] = [await open(host), await open(guest)];
  // Seats are taken one after another in the order of `people`, with the host first, and only once
  // both pages show the room.
  for (const { uid } of people) await service.call("member", { rid, uid, act: "sit" });
  await page.getByRole("button", { name: "开始", exact: true }).click();
  // The choice is sent only after the service reports the choosing phase, which is polled every
  // 100 ms.
  while ((await service.call("guess", { rid })).phase !== "choose") await page.waitForTimeout(100);
  await service.call("guess", { rid, uid: host.uid, act: "choose" });
  await page.getByRole("button", { name: "画笔" }).waitFor();
  return { page, other, write: (text: string) => service.call("member", { rid, uid: talker.uid, act: "write", text }) };
}

/** The times that each stroke takes to reach the other phone. */
async function draw(page: Page, other: Page) {
  const box = await page.locator("canvas").last().boundingBox();
  if (!box) throw new Error("No board");
  const finger = await fingerOn(page);
  const waits = [];
  for (let stroke = 0; stroke < strokes; stroke++) {
    // Spreads the strokes down the board without touching its edges: of 14 equal parts, the first
    // stroke starts at 1/14 of the height and the twelfth at 12/14.
    const y = box.y + (box.height * (stroke + 1)) / (strokes + 2);
    await finger.swipe([box.x + 20, y], [box.x + box.width - 20, y + 10], drawing);
    // Gives the stroke time to arrive before both clocks are read. These 400 ms are also part of
    // `seconds` below, so the two must change together.
    await page.waitForTimeout(400);
    const [[up = 0], [, seen = 0]] = [await page.evaluate(() => times), await other.evaluate(() => times)];
    // If the other phone has drawn nothing since the lift, the stroke counts as endless instead of
    // giving a negative time.
    waits.push(seen > up ? seen - up : Number.POSITIVE_INFINITY);
  }
  return waits;
}

/** The time to refuse a small message that would unpack to fifty megabytes. */
function refuse() {
  const codec = new TraceCodec(2);
  // Fifty million zeros compress extremely well. `btoa` wants a string with one character for each
  // byte, hence the mapping.
  const image = btoa(Array.from(gzip(new Uint8Array(50_000_000)), (byte) => String.fromCharCode(byte)).join(""));
  const once = () => {
    const begin = performance.now();
    try {
      codec.decode(image);
    } catch {
      return performance.now() - begin;
    }
    // Reached only if the decoder accepts the message. The benchmark then fails rather than report
    // a time for a refusal that did not happen.
    throw new Error("It was taken");
  };
  return median(Array.from({ length: 9 }, once));
}

/** A drawing game with many viewers who chat meanwhile. */
export default async (): Promise<Figure[]> => {
  const [program, ports] = await startService();
  const args = ["--use-fake-device-for-media-stream", "--use-fake-ui-for-media-stream"]; // a seat needs a microphone
  const browser = await chromium.launch({ executablePath: installed() ?? "", args });
  const { page, other, write } = await table(new Service(ports, browser));
  let line = 0;
  const talk = setInterval(() => void write(`${++line} 是不是一只猫`), 100);
  // Twelve strokes of 500 ms with pauses of 400 ms make 10.8 seconds, so the frames are counted
  // for about as long as the drawing lasts.
  const seconds = (strokes * (drawing + 400)) / 1000;
  const [{ frames }, waits] = await Promise.all([measureResponsiveness(page, seconds), draw(page, other)]);
  clearInterval(talk);
  await browser.close();
  program.kill("SIGKILL");
  return [
    { name: "frames a second while the pen moves", value: frames / seconds, unit: "/s", min: 55 },
    { name: "from the end of a stroke to another phone", value: median(waits), unit: "ms", limit: 150 },
    { name: "the slowest stroke", value: Math.max(...waits), unit: "ms" },
    { name: "a bloated drawing is refused", value: refuse(), unit: "ms", limit: 20 },
  ];
};
