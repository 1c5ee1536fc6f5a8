import type { Segment } from "./Trace";

/** How much a stroke paints on its way from one of its points to another, in square points of its board: length by width. */
export function inkOf({ points, strokeWidth }: Segment, from = 0, to = points.length): number {
  let way = 0;
  for (let at = from; at < to; at++) {
    const [last, point] = [points[at - 1], points[at]];
    if (!point) break;
    way += last && !point.start ? 1 + Math.hypot(point.x - last.x, point.y - last.y) : strokeWidth;
  }
  return way * strokeWidth;
}
