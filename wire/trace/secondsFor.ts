import { inkOf } from "./inkOf";
import type { Trace } from "./Trace";

/** What a wild hand does in a second: so often it covers the board, and begins a line, also where it comes back from beside it. */
const fastest = { boards: 2, lines: 40 };

/** In how many seconds the fastest hand draws it. */
export function secondsFor({ size, segments = [] }: Trace = {}): number {
  const board = (size?.width || 1) * (size?.height || 1);
  const ink = segments.reduce((sum, segment) => sum + inkOf(segment), 0);
  const lines = segments.flatMap(({ points }) => points.filter(({ start }) => start));
  return Math.max(ink / board / fastest.boards, lines.length / fastest.lines);
}
