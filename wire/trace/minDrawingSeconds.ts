import { strokeAreaOf } from "./strokeAreaOf";
import type { Trace } from "./Trace";

/**
 * What a very quick hand draws: how often it covers the whole board, and how many lines it begins, also where it comes back
 * onto the board.
 */
const maxPerSecond = { boards: 2, lines: 40 };

/** The shortest time in which a drawing can be drawn, in seconds. */
export function minDrawingSeconds({ size, segments = [] }: Trace = {}): number {
  const board = (size?.width || 1) * (size?.height || 1);
  const ink = segments.reduce((sum, segment) => sum + strokeAreaOf(segment), 0);
  const lines = segments.flatMap(({ points }) => points.filter(({ start }) => start));
  return Math.max(ink / board / maxPerSecond.boards, lines.length / maxPerSecond.lines);
}
