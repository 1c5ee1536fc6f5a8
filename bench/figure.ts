import type { Page } from "@playwright/test";

/** What a file of this folder measures: `export default async (): Promise<Figure[]> => …`. `npm run bench` finds it by itself. */
export interface Figure {
  name: string;
  value: number;
  unit: string;
  /** A figure above it fails. One of time grows and shrinks with the pace of the machine. */
  limit?: number;
  /** The part of such a limit that no processor shortens: a line's delay, a movement on the screen. */
  waits?: number;
  /** A figure below it fails. */
  least?: number;
  /** The same job done by others. */
  others?: Record<string, number>;
}

export const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1] ?? Number.NaN;

interface Trace {
  traceEvents: { name: string; ts: number }[];
}

/** Out of the browser's trace: scripts see no frame that it scrolls by itself. */
async function keptOnce(page: Page, move: () => Promise<unknown>) {
  const browser = page.context().browser();
  await browser?.startTracing(page, { categories: ["disabled-by-default-devtools.timeline.frame"] });
  await move();
  const { traceEvents }: Trace = JSON.parse(`${await browser?.stopTracing()}`);
  const drawn = traceEvents.filter(({ name }) => name === "DrawFrame").map(({ ts }) => ts / 1e6);
  const seconds = Math.max(...drawn) - Math.min(...drawn);
  return Math.min(100, ((drawn.length - 1) / (seconds * 60)) * 100);
}

/** How many of sixty frames a second show what moves, in percent. */
export const framesKept = async (page: Page, move: () => Promise<unknown>) =>
  median([await keptOnce(page, move), await keptOnce(page, move), await keptOnce(page, move)]);

/** How many frames its scripts see in so many seconds, and the longest time that they leave it no chance to answer. */
export const busyFor = (page: Page, seconds: number) =>
  page.evaluate(async (seconds) => {
    let frames = 0;
    let longest = 0;
    new PerformanceObserver((list) => {
      for (const { duration } of list.getEntries()) longest = Math.max(longest, duration);
    }).observe({ type: "longtask" });
    const end = performance.now() + seconds * 1000;
    while (performance.now() < end) {
      await new Promise(requestAnimationFrame);
      frames++;
    }
    return { frames, longest };
  }, seconds);
