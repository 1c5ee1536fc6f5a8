/*
 * Tests how `Painter` cuts strokes into pieces and spreads them over animation frames. A fake
 * canvas records what is painted, and the tests run the queued frames by hand, so the results
 * don't depend on timing.
 */
import { expect, test, vi } from "vitest";
import type { Segment } from "../../../../../../wire/trace/Trace";
import { Painter } from "./Painter";

/** A canvas that records the pieces of a drawing, and how many there were each time it was shown. */
function paper() {
  const pieces: string[][] = [];
  const shown: number[] = [];
  // Adds an "x y" entry to the newest piece, the one opened by the last `beginPath`.
  const note = (...act: unknown[]) => void pieces.at(-1)?.push(act.join(" "));
  const context = {
    setTransform() {},
    resetTransform() {},
    beginPath: () => void pieces.push([]),
    moveTo: (x: number, y: number) => note(x, y),
    lineTo: note,
    // Keeps the end of the curve and drops its control point, since only ends show whether pieces
    // connect.
    quadraticCurveTo: (_x: number, _y: number, x: number, y: number) => note(x, y),
    stroke() {},
    drawImage: () => void shown.push(pieces.length),
  };
  // The painter clones its canvas for the offscreen sheet, so `cloneNode` makes another fake. Both
  // write to the same `pieces`.
  const made = () => {
    const canvas = { width: 100, height: 100, getContext: () => ({ ...context, canvas }), cloneNode: made };
    return canvas;
  };
  const frames: (() => void)[] = [];
  vi.stubGlobal("requestAnimationFrame", (frame: () => void) => frames.push(frame));
  vi.stubGlobal("cancelAnimationFrame", () => {});
  return { painter: new Painter(made() as unknown as HTMLCanvasElement), pieces, shown, frames };
}
const size = { width: 100, height: 100 };
/**
 * `!at` marks only point 0 as a start, so all points form one connected line.
 */
const line = (length: number, strokeWidth = 4): Segment => ({
  op: "draw",
  strokeWidth,
  color: 0,
  points: Array.from({ length }, (_, at) => ({ start: !at, x: at, y: at % 9 })),
});

test("a long stroke is painted in short pieces that are connected", () => {
  const { painter, pieces, frames } = paper();
  painter.paint({ size, segments: [line(1000)] });
  while (frames.length) frames.shift()?.();
  expect(Math.max(...pieces.map(({ length }) => length))).toBeLessThan(30);
  // `slice(1)` shifts the index by one, so `pieces[at]` is the piece before `piece`.
  for (const [at, piece] of pieces.slice(1).entries()) expect(piece[0]).toBe(pieces[at]?.at(-1));
  expect(pieces.at(-1)?.at(-1)).toBe("999 0");
});

test("a large drawing is painted over many frames, and shown when it is complete", () => {
  const { painter, pieces, shown, frames } = paper();
  const [first, second, long] = [line(10), line(30), line(5000, 100)];
  painter.paint({ size, segments: [first, second] });
  // At 20 points a piece, 10 points make one piece and 30 make two: three in all, shown once.
  expect([pieces.length, shown]).toEqual([3, [3]]);
  painter.paint({ size, segments: [structuredClone(first), structuredClone(second), line(15)] });
  expect([pieces.length, shown]).toEqual([4, [3, 4]]); // the pieces painted before stay
  painter.paint({ size, segments: [long] });
  expect(pieces.length).toBeLessThan(10);
  let count = 0;
  for (; frames.length; count++) frames.shift()?.();
  expect(count).toBeGreaterThan(50);
  // The long stroke replaces the drawing and adds 5000 / 20 = 250 pieces to the 4 before, shown
  // once at the end.
  expect([pieces.length, shown]).toEqual([254, [3, 4, 254]]);
});
