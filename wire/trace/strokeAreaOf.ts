import type { Segment } from "./Trace";

/** The line width for a canvas. At least 1, because a canvas ignores 0 and keeps the width of the stroke before. */
export const lineWidthOf = ({ strokeWidth }: Segment) => Math.max(strokeWidth, 1);

/** The area that a stroke paints between two of its points, in square points of its board: length by width. */
export function strokeAreaOf(segment: Segment, from = 0, to = segment.points.length): number {
  const { points } = segment;
  const width = lineWidthOf(segment);
  let way = 0;
  for (let at = from; at < to; at++) {
    const [last, point] = [points[at - 1], points[at]];
    if (!point) break;
    way += last && !point.start ? 1 + Math.hypot(point.x - last.x, point.y - last.y) : width;
  }
  return way * width;
}
