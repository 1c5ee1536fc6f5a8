import type { Segment } from "../../../../../wire/trace/Trace";
import { parseSketchNotation } from "../sketch";
import { type DrawingWord, guessWords } from "../words";
import { compareShapes } from "./compareShapes";
import { Shape } from "./Shape";
import { sampleDots } from "./sampleDots";
import sketches from "./sketches.txt?raw";

const lines = sketches.trim().split("\n");

/** Shapes by which a word is recognized: its own drawing without colors, and other sketches. */
function viewsOf({ word, drawing }: DrawingWord): Shape[] {
  const others = lines.flatMap((line) => (line.startsWith(`${word} `) ? line.slice(word.length + 1) : []));
  const outlines = drawing.replace(/(^|\|)([A-Z]\*?)[a-z]+/g, "$1$2");
  return [outlines, ...others].map((notes) => new Shape(sampleDots(parseSketchNotation(notes, word))));
}

const views = new Map<DrawingWord, Shape[]>();
function knownOf(word: DrawingWord) {
  const known = views.get(word) ?? viewsOf(word);
  views.set(word, known);
  return known;
}

/** How unlike a drawing is to each word that it may be: 0.1 is well drawn, and from 0.2 on it may be anything. */
export function wordDistancesOf(
  drawing: readonly Segment[],
  candidates: readonly DrawingWord[] = guessWords,
): Map<DrawingWord, number> {
  const dots = sampleDots(drawing);
  if (!dots.length) return new Map();
  const drawn = new Shape(dots);
  return new Map(candidates.map((word) => [word, Math.min(...knownOf(word).map((known) => compareShapes(drawn, known)))]));
}

/** The `wordDistancesOf` from which on a word is hardly ever guessed. `taste`: the smaller, the more the best fits are preferred. */
const vague = 0.2;
const taste = 0.016;

/** The word that a player guesses, chosen at random among the best fits. Undefined if he does not know. */
export function pickBotGuess(unlike: ReadonlyMap<DrawingWord, number>, chance: number): DrawingWord | undefined {
  const weigh = (far: number) => Math.exp((vague - far) / taste);
  const weights = [...unlike].map(([word, far]) => [word, weigh(far)] as const);
  let left = chance * weights.reduce((sum, [, weight]) => sum + weight, 1);
  return weights.find(([, weight]) => (left -= weight) < 0)?.[0];
}
