import type { Page } from "@playwright/test";

type Point = [x: number, y: number];

/** Waits until a page is shown and none moves, because no thumb is fast enough to touch one that moves. */
export const waitUntilStill = (page: Page) =>
  page.waitForFunction(() => {
    const isWay = ({ id, effect, playState }: Animation) =>
      playState === "running" &&
      (id === "way" || (effect as KeyframeEffect).target?.matches("[data-place], [data-place] > *") === true);
    return (
      document.querySelector("[data-place=shown]") &&
      !document.querySelector("[data-leaving]") &&
      !document.getAnimations().some(isWay)
    );
  });

const mouseEvents = { touchStart: "mousePressed", touchMove: "mouseMoved", touchEnd: "mouseReleased" } as const;
type Send = (type: keyof typeof mouseEvents, at?: Point, time?: number) => Promise<unknown>;

/**
 * A finger on the page. Each touch has its own timestamp, or else delays would turn flings into drags.
 * With `android`, the browser recognizes long presses and sends no click after them. From then on, `click` hangs on this page.
 */
export async function fingerOn(page: Page, { android = false } = {}) {
  await waitUntilStill(page);
  const browser = await page.context().newCDPSession(page);
  const touch: Send = (type, at, time = Date.now()) =>
    browser.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: at ? [{ x: at[0], y: at[1] }] : [],
      timestamp: time / 1e3,
    });
  let [x, y] = [0, 0];
  /** Moves a mouse that the browser takes for a finger. */
  const emulate: Send = async (type, at = [x, y], time = Date.now()) => {
    [x, y] = at;
    const event = { type: mouseEvents[type], x, y, button: "left", clickCount: 1, timestamp: time / 1e3 } as const;
    browser.send("Input.dispatchMouseEvent", event).catch(() => {}); // never settles while the page is open
  };
  if (android) await browser.send("Emulation.setEmitTouchEventsForMouse", { enabled: true });
  const send = android ? emulate : touch;
  const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));
  const finger = {
    down: (...at: Point) => send("touchStart", at),
    up: () => send("touchEnd"),
    /** Resolves when the page has handled all earlier moves, because a busy browser drops the corners of a path. */
    rest: (...at: Point) => send("touchMove", at),
    async move(from: Point, to: Point, ms: number) {
      const start = Date.now();
      for (let part = 0; part < 1; ) {
        await wait(7);
        part = Math.min(1, (Date.now() - start) / ms);
        void send("touchMove", [from[0] + (to[0] - from[0]) * part, from[1] + (to[1] - from[1]) * part]);
      }
    },
    async swipe(from: Point, to: Point, ms: number) {
      await finger.down(...from);
      await finger.move(from, to, ms);
      await finger.up();
    },
    async tap(x: number, y: number, ms = 40) {
      await finger.down(x, y);
      await wait(ms);
      await finger.up();
    },
    /** Taps one place `times` times for `length`, every `ms` by the events' timestamps, even on a busy machine. */
    async tapOn(x: number, y: number, times: number, ms: number, length = 40) {
      const start = Date.now();
      for (let at = 0; at < times; at++) {
        await send("touchStart", [x, y], start + at * ms);
        await wait(start + at * ms + length - Date.now());
        await send("touchEnd", undefined, start + at * ms + length);
        await wait(start + (at + 1) * ms - Date.now());
      }
    },
  };
  return finger;
}
