import type { Page } from "@playwright/test";

/**
 * A measured value. `npm run bench` runs all files of this folder, and expects of each:
 * `export default async (): Promise<Figure[]> => …`.
 */
export interface Figure {
  name: string;
  value: number;
  unit: string;
  /** The highest allowed value. Limits of time are adapted to the speed of the machine. */
  limit?: number;
  /** The part of a time limit that does not depend on the processor, such as a network delay or an animation. */
  waits?: number;
  /** The lowest allowed value. */
  min?: number;
  /** The same measurement for other libraries, by their names. */
  others?: Record<string, number>;
}

export const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1] ?? Number.NaN;

interface Trace {
  traceEvents: { name: string; ts: number }[];
}

/** The percentage of possible frames drawn during `move`, from the browser's trace: scripts miss frames of native scrolling. */
async function keptOnce(page: Page, move: () => Promise<unknown>) {
  const browser = page.context().browser();
  await browser?.startTracing(page, { categories: ["disabled-by-default-devtools.timeline.frame"] });
  await move();
  const { traceEvents }: Trace = JSON.parse(`${await browser?.stopTracing()}`);
  const drawn = traceEvents.filter(({ name }) => name === "DrawFrame").map(({ ts }) => ts / 1e6);
  const seconds = Math.max(...drawn) - Math.min(...drawn);
  return Math.min(100, ((drawn.length - 1) / (seconds * 60)) * 100);
}

/** The share of the possible 60 frames a second that were drawn during a movement, in percent. */
export const measureFramePercentage = async (page: Page, move: () => Promise<unknown>) =>
  median([await keptOnce(page, move), await keptOnce(page, move), await keptOnce(page, move)]);

/** How many animation frames a page gets in `seconds`, and its longest task in milliseconds, during which it cannot react. */
export const measureResponsiveness = (page: Page, seconds: number) =>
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
