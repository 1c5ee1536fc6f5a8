import { inkOf } from "./inkOf";
import type { Trace } from "./Trace";

/** What a wild hand does in a second: it covers the board so often, moves to so many points and sets down the pen. */
const fastest = { boards: 2, points: 300, touches: 15 };

/** In how many seconds the fastest hand draws it. */
export function secondsFor({ size, segments = [] }: Trace = {}): number {
  const board = (size?.width || 1) * (size?.height || 1);
  const ink = segments.reduce((sum, segment) => sum + inkOf(segment), 0);
  const points = segments.flatMap(({ points }) => points);
  const touches = points.filter(({ start }) => start);
  return Math.max(ink / board / fastest.boards, points.length / fastest.points, touches.length / fastest.touches);
}
