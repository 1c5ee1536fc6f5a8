import type { Point, Segment } from "../../../../wire/trace/Trace";
import { seededRandom } from "../../../world/seededRandom";

/** The board on which simulated people draw, in points. The unit of their drawings is a hundredth of its width. */
export const sketchBoard = { width: 358, height: 276 };
const unit = sketchBoard.width / 100;

const pens = [4, 8, 12, 18] as const;

/**
 * Colors by their letters: black, white, silver, red, orange, yellow, green, turquoise, cyan, blue, indigo, violet,
 * magenta, pink, lime, amber, lemon, umber.
 */
const colors: Record<string, number> = {
  k: 0xff242528,
  w: 0xfff3f3f3,
  s: 0xffd4d4d4,
  r: 0xffff5555,
  o: 0xffff9155,
  y: 0xffffe955,
  g: 0xff8aff55,
  t: 0xff55ffcf,
  c: 0xff55e8ff,
  b: 0xff5599ff,
  i: 0xff555cff,
  v: 0xff9a55ff,
  m: 0xffe255ff,
  p: 0xffff55ba,
  l: 0xffbee351,
  a: 0xffffc358,
  e: 0xfff5ff58,
  u: 0xff976998,
};

type Spot = readonly [x: number, y: number];

const pairs = (numbers: number[]): Spot[] =>
  numbers.flatMap((x, index) => (index % 2 ? [] : [[x * unit, (numbers[index + 1] ?? 0) * unit] as const]));

/** An ellipse, or the part of it between two angles in degrees, clockwise from the right. */
function ellipse([x = 0, y = 0, wide = 0, high = wide, from = 0, to = 360]: number[]): Spot[] {
  const steps = Math.max(8, Math.ceil((Math.abs(to - from) / 360) * 40));
  return Array.from({ length: steps + 1 }, (_, step) => {
    const angle = ((from + ((to - from) * step) / steps) * Math.PI) / 180;
    return [(x + wide * Math.cos(angle)) * unit, (y + high * Math.sin(angle)) * unit] as const;
  });
}

/** A smooth curve through all spots. */
function curve(spots: Spot[], isClosed: boolean): Spot[] {
  const at = (index: number) =>
    spots[isClosed ? (index + spots.length) % spots.length : Math.min(Math.max(index, 0), spots.length - 1)] as Spot;
  const ends = isClosed ? spots.length : spots.length - 1;
  const parts = Array.from({ length: ends * 8 + 1 }, (_, step) => {
    const index = Math.floor(step / 8);
    const part = (step % 8) / 8;
    const [before, from, to, after] = [at(index - 1), at(index), at(index + 1), at(index + 2)];
    const along = (axis: 0 | 1) => {
      const [a, b, c, d] = [before[axis], from[axis], to[axis], after[axis]];
      return b + (part * (c - a + part * (2 * a - 5 * b + 4 * c - d + part * (3 * (b - c) + d - a)))) / 2;
    };
    return [along(0), along(1)] as const;
  });
  return parts;
}

const shapes: Record<string, (numbers: number[]) => Spot[]> = {
  O: ellipse,
  C: (numbers) => curve(pairs(numbers), false),
  S: (numbers) => curve(pairs(numbers), true),
  L: pairs,
  P: (numbers) => pairs([...numbers, ...numbers.slice(0, 2)]),
};

/** Draws a line as a finger would: a point every few steps, and never quite straight. */
function byHand(spots: Spot[], luck: ReturnType<typeof seededRandom>): Point[] {
  const [bend, phase] = [0.4 + luck.next() * 0.6, luck.next() * 6];
  const shaken = ([x, y]: Spot, start: boolean): Point => ({
    start,
    x: Math.min(sketchBoard.width, Math.max(0, x + bend * Math.sin(phase + y / 17))),
    y: Math.min(sketchBoard.height, Math.max(0, y + bend * Math.cos(phase + x / 21))),
  });
  return spots.flatMap((spot, index) => {
    const last = spots[index - 1];
    if (!last) return shaken(spot, true);
    const steps = Math.max(1, Math.round(Math.hypot(spot[0] - last[0], spot[1] - last[1]) / 8));
    const between = (axis: 0 | 1, step: number) => last[axis] + ((spot[axis] - last[axis]) * step) / steps;
    return Array.from({ length: steps }, (_, step) => shaken([between(0, step + 1), between(1, step + 1)], false));
  });
}

/** The parts of a horizontal line that are within an outline. */
function within(outline: Spot[], y: number): [left: number, right: number][] {
  const crossings = outline.flatMap(([x, top], index) => {
    const [nextX, bottom] = outline[(index + 1) % outline.length] as Spot;
    return top > y === bottom > y ? [] : x + ((y - top) / (bottom - top)) * (nextX - x);
  });
  crossings.sort((one, other) => one - other);
  return crossings.flatMap((left, index) => (index % 2 ? [] : [[left, crossings[index + 1] ?? left] as [number, number]]));
}

/** Fills an outline with a zigzag line of the widest pen that fits. */
function fill(outline: Spot[], luck: ReturnType<typeof seededRandom>): Pick<Segment, "strokeWidth" | "points"> {
  const ys = outline.map(([, y]) => y);
  const [top, bottom] = [Math.min(...ys), Math.max(...ys)];
  const middles = [0.3, 0.5, 0.7].flatMap((part) => within(outline, top + (bottom - top) * part));
  const least = Math.min(bottom - top, ...middles.map(([left, right]) => right - left));
  const strokeWidth = pens.findLast((width) => width * 2.2 < least) ?? 4;
  const way = bottom - top - strokeWidth;
  const rows = Math.max(1, Math.round(way / (strokeWidth * 0.86)));
  const lines: Spot[][] = [];
  for (let row = 0; row <= rows; row++) {
    const y = top + strokeWidth / 2 + (way * row) / rows;
    for (const [left, right] of within(outline, y)) {
      const ends = [left + strokeWidth / 2, right - strokeWidth / 2] as [number, number];
      if (ends[0] > ends[1]) continue;
      if (row % 2) ends.reverse();
      const line: Spot[] = ends.map((x) => [x, y] as const);
      const [lastX, lastY] = lines.at(-1)?.at(-1) ?? [0, 0];
      const [from, to] = [Math.min(lastX, ends[0]), Math.max(lastX, ends[0])];
      // continues the line if the pen does not leave the shape
      if (within(outline, (lastY + y) / 2).some(([left, right]) => left < from && right > to)) lines.at(-1)?.push(...line);
      else lines.push(line);
    }
  }
  return { strokeWidth, points: lines.flatMap((line) => byHand(line, luck)) };
}

const notation = /^([OCSLPD])(\*?)(?:([a-z]?)([a-z]))?([1-4]?) (.+)$/;

/**
 * Turns the notes of a drawing, separated by "|", into strokes. "Ork2 50 44 20 19" is an ellipse, filled red, with a
 * black line of the second pen. C is an open curve through its spots and S a closed one, L a line and P a polygon, D
 * dots. A star draws the shape once more, mirrored at the middle. Without letters a line is black.
 */
export function parseSketchNotation(notes: string, seed: string): Segment[] {
  const luck = seededRandom(seed);
  return notes.split("|").flatMap((note) => {
    const [, shape = "", mirrored, filling = "", line = "k", pen, text = ""] = notation.exec(note.trim()) ?? [];
    if (!shape) throw new Error(`Nobody can draw ${note}`);
    const numbers = text.split(" ").map(Number);
    const strokeWidth = pens[Number(pen || 1) - 1] ?? 4;
    const stroke = (points: Point[]): Segment => ({ op: "draw", strokeWidth, color: colors[line] ?? 0, points });
    const filled = (outline: Spot[]): Segment => ({ op: "draw", color: colors[filling] ?? 0, ...fill(outline, luck) });
    const drawn = (turn: (spot: Spot) => Spot): Segment[] => {
      if (shape === "D") return pairs(numbers).map((spot) => stroke(byHand([turn(spot)], luck)));
      const outline = shapes[shape]?.(numbers).map(turn) ?? [];
      return [...(filling ? [filled(outline)] : []), stroke(byHand(outline, luck))];
    };
    return [...drawn((spot) => spot), ...(mirrored ? drawn(([x, y]) => [sketchBoard.width - x, y]) : [])];
  });
}
