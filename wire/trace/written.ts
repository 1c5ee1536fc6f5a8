/*
 * Turns a drawing into JSON text and back. Writing builds the text by hand, since `JSON.stringify`
 * would drop the fraction of 4.0. Reading tests the raw text first, then parses it and checks the
 * fields it takes from each level, so a misfit throws instead of yielding a partial trace.
 */
import type { Point, Segment, Trace } from "./Trace";

/** The first format: JSON in which lengths always have a fraction, and colours never have one. */
const real = (value: number) => (Number.isInteger(value) && Math.abs(value) < 1e21 ? `${value}.0` : `${value}`);
/**
 * Must run on the text itself: once parsed, 4 and 4.0 are the same number. `"dx":4,` is a misfit,
 * `"dx":4.0,` is not.
 */
const misfits = /"(?:width|height|strokeWidth|dx|dy)"\s*:\s*-?\d+\s*[,}]|"color"\s*:\s*-?\d+[.e]/i;

const writePoint = ({ start, x, y }: Point) => `{"start":${start},"offset":{"dx":${real(x)},"dy":${real(y)}}}`;
const writeSegment = ({ op, strokeWidth, color, points }: Segment) =>
  `{"op":${op === "draw" ? 1 : 0},"strokeWidth":${real(strokeWidth)},"color":${color >>> 0},"points":[${points.map(writePoint)}]}`;

export function stringifyTrace({ size, segments }: Trace): string {
  const parts = [
    size && `"size":{"width":${real(size.width)},"height":${real(size.height)}}`,
    segments && `"segments":[${segments.map(writeSegment)}]`,
  ];
  // An array in a template joins with commas, so a missing part must be filtered out; with neither
  // part the result is `{}`.
  return `{${parts.filter(Boolean)}}`;
}

type Data = Record<string, unknown>;

/**
 * The cast is unchecked: `Value` must agree with what `fits` tests.
 */
function demand<Value>(value: unknown, fits: (value: unknown) => boolean) {
  if (!fits(value)) throw new TypeError("A drawing is misshapen");
  return value as Value;
}
const isMap = (value: unknown) => typeof value === "object" && value !== null && !Array.isArray(value);
const toMap = (value: unknown) => demand<Data>(value, isMap);
const toNumber = (value: unknown) => demand<number>(value, Number.isFinite);
const toList = (value: unknown) => demand<unknown[]>(value, Array.isArray);

function readPoint(value: unknown): Point {
  const { start, offset } = toMap(value);
  const { dx, dy } = toMap(offset);
  return { start: demand<boolean>(start, (value) => typeof value === "boolean"), x: toNumber(dx), y: toNumber(dy) };
}

/**
 * `>>> 0` makes a colour unsigned, as in writing: -1 becomes 4294967295.
 */
function readSegment(value: unknown): Segment {
  const { op, strokeWidth, color, points } = toMap(value);
  return {
    op: op === 1 ? "draw" : "erase",
    strokeWidth: toNumber(strokeWidth),
    color: toNumber(color) >>> 0,
    points: toList(points).map(readPoint),
  };
}

export function parseTrace(text: string): Trace {
  if (misfits.test(text)) throw new TypeError("A drawing is misshapen");
  const data = toMap(JSON.parse(text));
  const trace: Trace = {};
  // An absent key stays absent, but a null `size` throws.
  if ("size" in data) {
    const { width, height } = toMap(data.size);
    trace.size = { width: toNumber(width), height: toNumber(height) };
  }
  if ("segments" in data) trace.segments = toList(data.segments).map(readSegment);
  return trace;
}
