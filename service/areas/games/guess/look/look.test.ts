/*
 * Checks recognition from strokes to guess. Notes or hand-built strokes become segments,
 * `wordDistancesOf` measures them against the words, and the tests look at the nearest word or at
 * how often `pickBotGuess` names one. Fixed seeds keep the wobble and the scribbles repeatable.
 */
import { expect, test } from "vitest";
import type { Segment } from "../../../../../wire/trace/Trace";
import { seededRandom } from "../../../../world/seededRandom";
import { parseSketchNotation } from "../sketch";
import drawn from "./drawn.txt?raw";
import { pickBotGuess, wordDistancesOf } from "./pickBotGuess";

/** Drawings made by a person, good, simple and clumsy ones: "simple 房子 …". */
const drawings = drawn
  .trim()
  .split("\n")
  .map((line) => /^(\S+) (\S+) (.+)$/.exec(line) ?? []);

const stroke = (spots: [x: number, y: number][], more: Partial<Segment> = {}): Segment => {
  const points = spots.map(([x, y], at) => ({ start: !at, x, y }));
  return { op: "draw", strokeWidth: 4, color: 0xff242528, points, ...more };
};
const nearest = (drawing: Segment[]) => [...wordDistancesOf(drawing)].sort(([, one], [, other]) => one - other)[0];

test("most drawings made by people are recognized as the word that they mean", () => {
  // A line that did not match has empty notes here, on which `parseSketchNotation` throws instead
  // of counting a miss.
  const missed = drawings.filter(([, , word = "", notes = ""]) => {
    const [best] = nearest(parseSketchNotation(notes, "hand")) ?? [];
    return best?.word !== word;
  });
  expect(drawings.length).toBeGreaterThan(25);
  expect(missed.map(([, , word]) => word).length).toBeLessThan(4);
});

test("scribbles are rarely taken for a word, and a dot or an empty board never", () => {
  const luck = seededRandom("scribbles");
  const scribble = () => stroke(Array.from({ length: 60 }, () => [luck.next() * 358, luck.next() * 276]));
  for (let round = 0; round < 10; round++) {
    const seen = wordDistancesOf([scribble()]);
    // Sweeps the chance evenly from 0 to 0.99. Silence weighs 1, as does a word at distance 0.2,
    // so one such word alone would already give 50 ideas.
    const ideas = Array.from({ length: 100 }, (_, at) => pickBotGuess(seen, at / 100)).filter(Boolean);
    expect(ideas.length).toBeLessThan(50);
  }
  // A single spot has no length, so `sampleDots` finds no dots.
  expect([wordDistancesOf([]), wordDistancesOf([stroke([[9, 9]])])]).toEqual([new Map(), new Map()]);
});

test("a drawing is recognized whatever its size, place, filling and erased lines", () => {
  const house = parseSketchNotation("P 28 36 72 36 72 72 28 72|L 22 36 50 10 78 36|P 44 52 56 52 56 72 44 72", "hand");
  const small = house.map((one) => ({ ...one, points: one.points.map((at) => ({ ...at, x: at.x / 3 + 200, y: at.y / 3 })) }));
  // The filled walls bring their own black outline, so only roof and door are kept from the house.
  const filled = [...parseSketchNotation("Pgk 28 36 72 36 72 72 28 72", "hand"), ...house.slice(1)];
  // Must come before its eraser, and the house after both, because erasing hides only earlier
  // segments.
  const wrong: [number, number][] = [[10, 10], [340, 20], [350, 260]]; // biome-ignore format: one line
  const erased = [stroke(wrong), stroke(wrong, { op: "erase", strokeWidth: 18 }), ...house];
  for (const drawing of [house, small, filled, erased]) expect(nearest(drawing)?.[0].word).toBe("房子");
});
