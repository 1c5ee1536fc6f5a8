/*
 * Pins down how drawings are written and read: the packed bytes, the JSON text, and the texts that
 * `TraceCodec` makes of them in versions 0 to 2. It also checks that damaged or oversized input is
 * refused, and that `minDrawingSeconds` tells real scribbles from drawings too costly to replay.
 * The tests share the small drawing `line` and are otherwise independent.
 */
import { gzipSync } from "fflate";
import { expect, test } from "vitest";
import { minDrawingSeconds } from "../../../../../wire/trace/minDrawingSeconds";
import { packTrace, unpackTrace } from "../../../../../wire/trace/packed";
import type { Point, Trace } from "../../../../../wire/trace/Trace";
import { TraceCodec } from "../../../../../wire/trace/TraceCodec";
import { parseTrace, stringifyTrace } from "../../../../../wire/trace/written";

/**
 * The second point has fractions on purpose: the JSON form keeps 11.4 and 20.6, the binary form
 * rounds them to 11 and 21.
 */
const line: Trace = {
  size: { width: 324, height: 240 },
  segments: [
    {
      op: "draw",
      strokeWidth: 4,
      color: 0xff242528,
      points: [
        { start: true, x: 10, y: 20 },
        { start: false, x: 11.4, y: 20.6 },
      ],
    },
  ],
};
const hex = (trace: Trace) => [...packTrace(trace)].map((byte) => byte.toString(16).padStart(2, "0")).join("");
/**
 * Each byte becomes an argument of `fromCharCode`, which suits the short lists used here.
 */
const base64 = (bytes: number[], zip = gzipSync) => btoa(String.fromCharCode(...zip(Uint8Array.from(bytes))));

test("the binary form of a drawing is exact to the bit, and rounds halves up", () => {
  expect(hex(line)).toBe("021440f0000184ff24252800024005001400058015");
  expect(hex({ size: { width: 300, height: 400 }, segments: [] })).toBe("0212c1900000");
  // Halves show the direction of rounding: 0.5 becomes 1 and 2.5 becomes 3, where rounding to even
  // would give 0 and 2. This drawing also has no size.
  const dot: Trace = { segments: [{ op: "erase", strokeWidth: 18, color: 0, points: [{ start: true, x: 0.5, y: 2.5 }] }] };
  expect(hex(dot)).toMatch(/^0200000000011200000000000140008003$/);
  const back = unpackTrace(packTrace(line));
  expect(back.size).toEqual(line.size);
  expect(back.segments?.[0]).toMatchObject({ op: "draw", strokeWidth: 4, color: 0xff242528 });
  expect(back.segments?.[0]?.points[1]).toEqual({ start: false, x: 11, y: 21 });
});

test("the JSON form writes all lengths with fractions, and accepts no others", () => {
  // Whole lengths keep their ".0", but the color is a plain integer: 4280558888 is 0xff242528.
  const text =
    '{"size":{"width":324.0,"height":240.0},"segments":[{"op":1,"strokeWidth":4.0,"color":4280558888,"points":[{"start":true,"offset":{"dx":10.0,"dy":20.0}},{"start":false,"offset":{"dx":11.4,"dy":20.6}}]}]}';
  expect(stringifyTrace(line)).toBe(text);
  expect(parseTrace(text)).toEqual(line);
  expect(parseTrace('{"segments":[]}')).toEqual({ segments: [] });
  // `replace` with a string changes the first match alone, so each text differs from the valid one
  // in one place.
  for (const [right, wrong] of [
    ["324.0", "324"],
    ["4.0,", "4,"],
    ["4280558888", "4280558888.0"],
    ["true", "1"],
    ["240.0", '"240.0"'],
  ] as const)
    expect(() => parseTrace(text.replace(right, wrong))).toThrow();
});

test.each([0, 1, 2])("version %d decodes what it has encoded, and refuses broken texts", (version) => {
  const codec = new TraceCodec(version);
  const text = codec.encode(line);
  // Both patterns are the start of gzip data, bytes 31 and 139: as base64 in version 2, as a JSON
  // list of numbers before it.
  expect(text).toMatch(version === 2 ? /^H4sI/ : /^\[31,139,/);
  expect(codec.decode(text)?.segments?.[0]?.points).toHaveLength(2);
  // An empty text means no drawing and is no error, unlike the broken ones below.
  expect(codec.decode("")).toBeUndefined();
  for (const broken of [text.slice(0, -20), "{}", "null", "%", "[1,2,3]"]) expect(() => codec.decode(broken)).toThrow();
});

test.each([1, 2])("version %d encodes and decodes what the quickest pen draws in a whole turn", (version) => {
  // 75 seconds at 240 points each make 18,000 points in one stroke. They step one radian around a
  // circle of radius 99, so neighbors lie about 95 apart.
  const points = Array.from({ length: 75 * 240 }, (_, at) => ({
    start: !at,
    x: 200 + 99 * Math.sin(at),
    y: 200 + 99 * Math.cos(at),
  }));
  const codec = new TraceCodec(version);
  const segments: Trace["segments"] = [{ op: "draw", strokeWidth: 4, color: 0xff242528, points }];
  expect(codec.decode(codec.encode({ segments }))?.segments?.[0]?.points).toHaveLength(points.length);
});

test("an unknown version neither encodes nor decodes", () => {
  // The codec is created inside the arrow function, so the test holds whether the constructor or
  // the call throws.
  expect(() => new TraceCodec(3).encode(line)).toThrow("version 3");
  expect(() => new TraceCodec(3).decode("x")).toThrow("version 3");
});

test("a drawing with a false length, or one that would fill the memory, is refused", () => {
  // Taken off its object, so `decode` must not depend on `this`.
  const { decode } = new TraceCodec(2);
  expect(() => decode(base64([1, 0, 0, 0, 0, 0]))).toThrow("data version[1] != 2");
  expect(() => decode(base64([2, 0, 0, 0, 0xff, 0xff, 0x84, 0, 0, 0, 0, 0xff, 0xff]))).toThrow(RangeError);
  const bomb = gzipSync(new Uint8Array(5_000_000).fill(2));
  // The limit must therefore apply to what is really unpacked, five million bytes, and not to the
  // claimed length.
  bomb.set([9, 0, 0, 0], bomb.length - 4); // the gzip trailer claims a length of nine bytes
  const text = btoa(Array.from(bomb, (byte) => String.fromCharCode(byte)).join(""));
  expect(() => decode(text)).toThrow("too large");
});

test("the quickest scribble takes no longer than its turn, but drawings that would freeze a phone do", () => {
  const size = { width: 358, height: 276 };
  const secondsOf = (length: number, place: (at: number) => Point, strokeWidth = 18) =>
    minDrawingSeconds({
      size,
      segments: [{ op: "draw", strokeWidth, color: 0, points: Array.from({ length }, (_, at) => place(at)) }],
    });
  // 120 points a second give 9,000 in a turn. The first scribble moves 48 per point, so 5,760 a
  // second, which is about eight trips of 716 across and back.
  const [turn, pointsInTurn] = [75, 75 * 120];
  // the widest pen, moved from side to side eight times a second
  expect(secondsOf(pointsInTurn, (at) => ({ start: !at, x: Math.abs(((at * 48) % 716) - 358), y: at % 276 }))).toBeLessThan(turn);
  // Each point starts a stroke of its own, so this is 9,000 separate dots, which must count for
  // more than 150 seconds.
  expect(secondsOf(pointsInTurn, (at) => ({ start: true, x: at % 358, y: at % 276 }))).toBeGreaterThan(turn * 2);
  // One stroke that crosses the full width of 358 with each point.
  expect(secondsOf(pointsInTurn, (at) => ({ start: !at, x: (at % 2) * 358, y: 0 }))).toBeGreaterThan(turn * 2);
  // The same path with a width of 0 must still cost time, so the estimate can't rest on the stroke
  // width alone.
  expect(secondsOf(pointsInTurn, (at) => ({ start: !at, x: (at % 2) * 358, y: 0 }), 0)).toBeGreaterThan(10);
});
