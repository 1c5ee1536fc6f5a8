import { seededRandom } from "../../../../world/seededRandom";
import type { UndercoverStatement, UnderGameState } from "../state";
import { findWordPair } from "../words";
import { clueScore } from "./clueScore";

/** What one player has to go by: his seat, what he heard, and the word that he speaks for. */
export interface UndercoverKnowledge extends Pick<UnderGameState, "aid" | "heard"> {
  seat: number;
  word: string;
  /** So many have the rare word, as everybody was told. */
  hiding: number;
}

/** So many notice somebody's first odd clue by themselves, and all of them the second one. More, and nobody who hides would ever win. */
const keen = 0.3;
/** So many look for reasons themselves where somebody only points at another one. */
const led = 0.25;

const isClue = ({ about }: UndercoverStatement) => about < 0;

/** Each two characters that stand together. */
const pairsIn = (text: string) => {
  const chars = [...text];
  return chars.slice(1).map((char, at) => `${chars[at]}${char}`);
};

/** The clue that a doubt takes up, if it gives a reason; else all that the doubted one has said may be meant. */
function cluesMeant(
  heard: readonly UndercoverStatement[],
  { about, text }: UndercoverStatement,
): { clues: UndercoverStatement[]; hasReason: boolean } {
  const clues = heard.filter((one) => isClue(one) && one.by === about);
  const pairs = new Set(pairsIn(text));
  const shared = clues.map((clue) => pairsIn(clue.text).filter((pair) => pairs.has(pair)).length);
  const most = Math.max(0, ...shared);
  return { clues: clues.filter((_, at) => shared[at] === most), hasReason: most > 0 };
}

/** Whose word seems to be the other one: of those who said something telling. */
function sides({ heard, seat, word }: UndercoverKnowledge) {
  const sums = new Map<number, number>();
  for (const one of heard)
    if (isClue(one) && one.by !== seat) sums.set(one.by, (sums.get(one.by) ?? 0) + clueScore(one.text, word));
  const count = (sign: number) => [...sums.values()].filter((sum) => Math.sign(sum) === sign).length;
  return { odd: count(-1), same: count(1) };
}

/**
 * Who hears more odd clues than others can hide, and fewer fitting ones, has the rare word himself, and speaks for the other one.
 * `isUnsure`: one odd clue alone tells nothing yet.
 */
export function beliefOf(view: UndercoverKnowledge): { word: string; isUnsure: boolean } {
  const { odd, same } = sides(view);
  const found = findWordPair(view.word);
  const other = found?.topic.words[1 - found.side] ?? view.word;
  return { word: odd > view.hiding && odd > same ? other : view.word, isUnsure: odd === 1 && !same };
}

type Weight = [player: number, weight: number];

const whimOf = ({ aid, seat }: UndercoverKnowledge, at: number) => seededRandom(`${aid} ${seat} ${at}`).next();

/** What the others doubt tells of them and of whom they doubt. `looked`: the odd clues that he has looked at for it. */
function weighDoubts(view: UndercoverKnowledge, word: string): { weights: Weight[]; looked: Set<UndercoverStatement> } {
  const looked = new Set<UndercoverStatement>();
  const weights: Weight[] = [];
  for (const [at, doubt] of view.heard.entries()) {
    if (isClue(doubt) || doubt.by === view.seat) continue;
    const { clues, hasReason } = cluesMeant(view.heard, doubt);
    const odd = clues.filter(({ text }) => clueScore(text, word) < 0);
    if (hasReason || whimOf(view, at) < led) for (const clue of odd) looked.add(clue);
    const isFalse = hasReason && clues.some(({ text }) => clueScore(text, word) > 0); // he finds odd what is true
    weights.push(isFalse && !odd.length ? [doubt.by, 1] : [doubt.about, 0.2]);
  }
  return { weights, looked };
}

/** What the others' own clues tell of them: one that fits clears, more add nothing. An odd one that nobody notices is harmless. */
function weighClues(
  view: UndercoverKnowledge,
  word: string,
  looked: ReadonlySet<UndercoverStatement>,
  isUnsure: boolean,
): Weight[] {
  const slips = new Map<number, number>();
  const cleared = new Set<number>();
  const weights: Weight[] = [];
  for (const [at, clue] of view.heard.entries()) {
    const fit = isClue(clue) && clue.by !== view.seat ? clueScore(clue.text, word) : 0;
    if (fit > 0) cleared.add(clue.by);
    if (fit >= 0) continue;
    const count = (slips.get(clue.by) ?? 0) + 1;
    slips.set(clue.by, count);
    if (looked.has(clue) || (!isUnsure && whimOf(view, at) < keen * count ** 2)) weights.push([clue.by, 2]);
  }
  return [...weights, ...[...cleared].map((by): Weight => [by, -1])];
}

/** How much each player looks like one with another word. */
export function underSuspicions(view: UndercoverKnowledge, seats: readonly number[]): Map<number, number> {
  const { word, isUnsure } = beliefOf(view);
  const { weights, looked } = weighDoubts(view, word);
  const sums = new Map(seats.map((one) => [one, 0]));
  for (const [one, weight] of [...weights, ...weighClues(view, word, looked, isUnsure)]) {
    const sum = sums.get(one);
    if (sum !== undefined) sums.set(one, sum + weight);
  }
  return sums;
}

/** Who looks most like one, and how much. */
export const likeliestUnder = (view: UndercoverKnowledge, seats: readonly number[]) =>
  [...underSuspicions(view, seats)].sort(([, one], [, other]) => other - one)[0];
