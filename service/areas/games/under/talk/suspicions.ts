import { chance } from "../../../../world/chance";
import type { Heard, State } from "../state";
import { topicOf } from "../words";
import { fits, pairsIn } from "./fits";

/** What one player has to go by: his seat, what he heard, and the word that he speaks for. */
export interface View extends Pick<State, "aid" | "heard"> {
  seat: number;
  word: string;
}

/** So many notice somebody's first odd clue by themselves. More, and nobody who hides would ever win. The second one four times as many. */
const keen = 0.05;
/** So many look for reasons themselves where somebody only points at another one. */
const led = 0.25;

const isClue = ({ about }: Heard) => about < 0;

/** The clue that a doubt takes up, if it gives a reason; else all that the doubted one has said may be meant. */
export function cluesMeant(heard: readonly Heard[], { about, text }: Heard): { clues: Heard[]; hasReason: boolean } {
  const clues = heard.filter((one) => isClue(one) && one.by === about);
  const pairs = new Set(pairsIn(text));
  const shared = clues.map((clue) => pairsIn(clue.text).filter((pair) => pairs.has(pair)).length);
  const most = Math.max(0, ...shared);
  return { clues: clues.filter((_, at) => shared[at] === most), hasReason: most > 0 };
}

/** Whose word seems to be the other one: of those who said something telling. */
function sides({ heard, seat, word }: View) {
  const sums = new Map<number, number>();
  for (const one of heard) if (isClue(one) && one.by !== seat) sums.set(one.by, (sums.get(one.by) ?? 0) + fits(one.text, word));
  const count = (sign: number) => [...sums.values()].filter((sum) => Math.sign(sum) === sign).length;
  return { odd: count(-1), same: count(1) };
}

/**
 * Who hears more odd clues than fitting ones has the rare word himself, and speaks for the other one. `isUnsure`: one odd clue
 * alone tells nothing yet.
 */
export function beliefOf(view: View): { word: string; isUnsure: boolean } {
  const { odd, same } = sides(view);
  const found = topicOf(view.word);
  const other = found?.topic.words[1 - found.side] ?? view.word;
  return { word: odd > 1 && odd > same ? other : view.word, isUnsure: odd === 1 && !same };
}

/** How much each player looks like one with another word. */
export function suspicions(view: View, seats: readonly number[]): Map<number, number> {
  const { aid, heard, seat } = view;
  const { word, isUnsure } = beliefOf(view);
  const weights = new Map(seats.map((one) => [one, 0]));
  const add = (one: number, weight: number) => weights.has(one) && weights.set(one, (weights.get(one) ?? 0) + weight);
  const looked = new Set<Heard>();
  const whim = (at: number) => chance(`${aid} ${seat} ${at}`).next();
  for (const [at, doubt] of heard.entries()) {
    if (isClue(doubt) || doubt.by === seat) continue;
    const { clues, hasReason } = cluesMeant(heard, doubt);
    const odd = clues.filter(({ text }) => fits(text, word) < 0);
    if (hasReason || whim(at) < led) for (const clue of odd) looked.add(clue);
    const isFalse = hasReason && clues.some(({ text }) => fits(text, word) > 0); // he finds odd what is true
    if (isFalse && !odd.length) add(doubt.by, 1);
    else add(doubt.about, 0.2);
  }
  const slips = new Map<number, number>();
  for (const [at, clue] of heard.entries()) {
    if (!isClue(clue) || clue.by === seat) continue;
    const fit = fits(clue.text, word);
    if (fit < 0) slips.set(clue.by, (slips.get(clue.by) ?? 0) + 1);
    const isNoticed = !isUnsure && whim(at) < keen * (slips.get(clue.by) ?? 0) ** 2;
    if (fit < 0 && looked.has(clue)) add(clue.by, 3);
    else if (fit < 0 && isNoticed) add(clue.by, 1);
    else if (fit > 0) add(clue.by, -0.3);
  }
  return weights;
}

/** Who looks most like one, and how much. */
export const worstOf = (view: View, seats: readonly number[]) =>
  [...suspicions(view, seats)].sort(([, one], [, other]) => other - one)[0];
