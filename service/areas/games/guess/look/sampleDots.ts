import type { Segment } from "../../../../../wire/trace/Trace";

/** A place on a line, with the line's direction there: 0 to 3 for level, falling, upright and rising. */
export interface Dot {
  x: number;
  y: number;
  way: number;
}
type Spot = readonly [x: number, y: number];

/** How many dots represent a drawing. */
const dots = 64;

/** Splits a segment into the lines that were drawn without lifting the pen. */
function linesOf({ points }: Segment): Spot[][] {
  const lines: Spot[][] = [];
  for (const { start, x, y } of points) {
    if (start || !lines.length) lines.push([]);
    lines.at(-1)?.push([x, y]);
  }
  return lines;
}

/** The outline of a shape that was filled with a zigzag line. Returns all other lines unchanged. */
function edgeOf(line: Spot[]): Spot[] {
  const turns = line.filter((spot, at) => {
    const [before, after] = [line[at - 1], line[at + 1]];
    if (!before || !after) return true;
    const [ax, ay, bx, by] = [spot[0] - before[0], spot[1] - before[1], after[0] - spot[0], after[1] - spot[1]];
    return ax * bx + ay * by < -0.5 * Math.hypot(ax, ay) * Math.hypot(bx, by);
  });
  if (turns.length < 8) return line;
  const side = (odd: number) => turns.filter((_, at) => at % 2 === odd);
  return [...side(0), ...side(1).reverse(), ...turns.slice(0, 1)];
}

/** Whether a segment hides what is below it. White ink does so like the eraser. */
const hides = ({ op, color }: Segment) => op === "erase" || color === 0xfff3f3f3;

/** Dots at equal distances along all visible lines, centered and scaled to one size. None for an empty board. */
export function sampleDots(segments: readonly Segment[]): Dot[] {
  const parts = segments.flatMap((segment, at) =>
    hides(segment)
      ? []
      : linesOf(segment)
          .map(edgeOf)
          .flatMap((line) => partsOf(line, at)),
  );
  const whole = parts.reduce((sum, { long }) => sum + long, 0);
  if (!(whole > 60)) return [];
  const found: Dot[] = [];
  let rest = whole / dots / 2;
  for (const { from, to, long, at } of parts) {
    const angle = Math.atan2(to[1] - from[1], to[0] - from[0]);
    const way = (Math.round((angle / Math.PI) * 4) + 8) % 4;
    for (; rest < long; rest += whole / dots) {
      const [x, y] = [from[0] + ((to[0] - from[0]) * rest) / long, from[1] + ((to[1] - from[1]) * rest) / long];
      if (!segments.some((later, index) => index > at && hides(later) && covers(later, x, y))) found.push({ x, y, way });
    }
    rest -= long;
  }
  return found.length < 8 ? [] : centred(found);
}

const partsOf = (line: Spot[], at: number) =>
  line.slice(1).map((to, index) => {
    const from = line[index] as Spot;
    return { from, to, at, long: Math.hypot(to[0] - from[0], to[1] - from[1]) };
  });

/** Whether a stroke lies over this place. */
const covers = ({ points, strokeWidth }: Segment, x: number, y: number) =>
  points.some((to, at) => {
    const from = to.start ? to : (points[at - 1] ?? to);
    const [wide, high] = [to.x - from.x, to.y - from.y];
    const along = Math.min(1, Math.max(0, ((x - from.x) * wide + (y - from.y) * high) / (wide ** 2 + high ** 2 || 1)));
    return (from.x + along * wide - x) ** 2 + (from.y + along * high - y) ** 2 < (strokeWidth / 2) ** 2;
  });

function centred(all: Dot[]): Dot[] {
  const middle = (axis: "x" | "y") => all.reduce((sum, dot) => sum + dot[axis], 0) / all.length;
  const [left, top] = [middle("x"), middle("y")];
  const size = Math.sqrt(all.reduce((sum, { x, y }) => sum + (x - left) ** 2 + (y - top) ** 2, 0) / all.length) || 1;
  return all.map(({ x, y, way }) => ({ x: (x - left) / size, y: (y - top) / size, way }));
}
