import { seededRandom } from "../../../../world/seededRandom";
import type { UndercoverStatement, UnderGameState } from "../state";
import { findWordPair } from "../words";
import { clueScore } from "./clueScore";

/** What a player knows when he judges the others: his seat, what he has heard, and his word. */
export interface UndercoverKnowledge extends Pick<UnderGameState, "aid" | "heard"> {
  seat: number;
  word: string;
  /** The number of undercover players, which all players know. */
  hiding: number;
}

/**
 * The share of players who notice a first odd clue by themselves. All notice the second. If it were higher, the
 * undercover side would never win.
 */
const keen = 0.3;
/** The share of players who look for odd clues themselves when a doubt gives no reason. */
const led = 0.25;

const isClue = ({ about }: UndercoverStatement) => about < 0;

/** All pairs of neighboring characters. */
const pairsIn = (text: string) => {
  const chars = [...text];
  return chars.slice(1).map((char, at) => `${chars[at]}${char}`);
};

/** The clues that a doubt refers to. If it gives no reason, these are all clues of the doubted player. */
function cluesMeant(
  heard: readonly UndercoverStatement[],
  { about, text }: UndercoverStatement,
): { clues: UndercoverStatement[]; hasReason: boolean } {
  const clues = heard.filter((one) => isClue(one) && one.by === about);
  const pairs = new Set(pairsIn(text));
  const shared = clues.map((clue) => pairsIn(clue.text).filter((pair) => pairs.has(pair)).length);
  const maxShared = Math.max(0, ...shared);
  return { clues: clues.filter((_, at) => shared[at] === maxShared), hasReason: maxShared > 0 };
}

/** How many other players seem to have the other word (`odd`), and how many the same one. */
function sides({ heard, seat, word }: UndercoverKnowledge) {
  const sums = new Map<number, number>();
  for (const one of heard)
    if (isClue(one) && one.by !== seat) sums.set(one.by, (sums.get(one.by) ?? 0) + clueScore(one.text, word));
  const count = (sign: number) => [...sums.values()].filter((sum) => Math.sign(sum) === sign).length;
  return { odd: count(-1), same: count(1) };
}

/**
 * The word that a player takes for the common one. If more players sound odd to him than can be undercover, it is the other
 * word of the pair. `isUnsure`: a single odd clue proves nothing yet.
 */
export function beliefOf(view: UndercoverKnowledge): { word: string; isUnsure: boolean } {
  const { odd, same } = sides(view);
  const found = findWordPair(view.word);
  const other = found?.topic.words[1 - found.side] ?? view.word;
  return { word: odd > view.hiding && odd > same ? other : view.word, isUnsure: odd === 1 && !same };
}

type Weight = [player: number, weight: number];

const whimOf = ({ aid, seat }: UndercoverKnowledge, at: number) => seededRandom(`${aid} ${seat} ${at}`).next();

/**
 * Weighs the doubts of others: against the doubted player, or against the speaker if the doubted clue fits the word. `looked`:
 * the odd clues that the doubts point at.
 */
function weighDoubts(view: UndercoverKnowledge, word: string): { weights: Weight[]; looked: Set<UndercoverStatement> } {
  const looked = new Set<UndercoverStatement>();
  const weights: Weight[] = [];
  for (const [at, doubt] of view.heard.entries()) {
    if (isClue(doubt) || doubt.by === view.seat) continue;
    const { clues, hasReason } = cluesMeant(view.heard, doubt);
    const odd = clues.filter(({ text }) => clueScore(text, word) < 0);
    if (hasReason || whimOf(view, at) < led) for (const clue of odd) looked.add(clue);
    const isFalse = hasReason && clues.some(({ text }) => clueScore(text, word) > 0); // the speaker doubts a true clue
    weights.push(isFalse && !odd.length ? [doubt.by, 1] : [doubt.about, 0.2]);
  }
  return { weights, looked };
}

/** Weighs the clues of others. One that fits clears a player, and an odd one counts only if it is noticed. */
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

/** How much each player seems to have the other word, by seat. */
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

/** The player who most seems to have the other word, and how much. */
export const likeliestUnder = (view: UndercoverKnowledge, seats: readonly number[]) =>
  [...underSuspicions(view, seats)].sort(([, one], [, other]) => other - one)[0];
