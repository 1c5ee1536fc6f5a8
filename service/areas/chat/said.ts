import { setImmediate as breathe } from "node:timers/promises";
import { everyNow } from "../../world/habits";
import { tales } from "./feelingFor";
import { Recognizer } from "./Recognizer";
import { type Part, partsOf } from "./texts";
import advice from "./texts/said/advice.txt?raw";
import blame from "./texts/said/blame.txt?raw";
import boast from "./texts/said/boast.txt?raw";
import facts from "./texts/said/facts.txt?raw";
import howTo from "./texts/said/howto.txt?raw";
import looks from "./texts/said/looks.txt?raw";
import meet from "./texts/said/meet.txt?raw";
import oppose from "./texts/said/oppose.txt?raw";
import sorry from "./texts/said/sorry.txt?raw";
import tease from "./texts/said/tease.txt?raw";
import turns from "./texts/said/turns.txt?raw";
import want from "./texts/said/want.txt?raw";
import warm from "./texts/said/warm.txt?raw";
import world from "./texts/said/world.txt?raw";
import you from "./texts/said/you.txt?raw";

/** Of each sort of lines the first part answers all that belongs there. */
export const [knowledge, ofHim, recipes] = [facts, you, howTo].map(partsOf) as [Part[], Part[], Part[]];
const others = [...tales, knowledge, ofHim, [...partsOf(advice), ...recipes], partsOf(world)];
/** What needs no story, tone by tone. Some parts have a form of their own, whatever it is about. */
export const remarks = [sorry, blame, warm, boast, oppose, tease, meet, turns, want, looks].map(partsOf);

export const kinds = [...others, ...remarks].flatMap((parts, sort) =>
  parts.map((part) => ({ part, general: parts[0] as Part, sort, examples: part.examples })),
);

/** Stories come first. */
const firstAsked = kinds.findIndex(({ sort }) => sort >= tales.length);

const recognizer = new Recognizer(kinds);
/** Learning takes a moment, in which nobody shall wait. */
everyNow(2000, async () => {
  while (recognizer.learnOn()) await breathe();
});

/** What a line most likely is. */
export interface Guess {
  part: Part;
  /** Answers all of its sort. */
  general: Part;
  sort: number;
  /** How near it is to the examples of its part, and the more so the farther it is from all others. */
  likeness: number;
  /** How likely each mood of a story is, and each tone of a remark. */
  moods: Float64Array;
  tones: Float64Array;
}

/** Whoever surely asks tells no story. */
export function guess(text: string, isAsked = false): Guess {
  const { near, sorts } = recognizer.recognize(text);
  const mayBe = isAsked ? near.subarray(firstAsked) : near;
  const nearest = Math.max(...mayBe);
  const best = near.indexOf(nearest, isAsked ? firstAsked : 0);
  near[best] = 0;
  const [moods, tones] = [sorts.slice(0, tales.length), sorts.slice(others.length)];
  return { ...(kinds[best] as (typeof kinds)[0]), likeness: 2 * nearest - Math.max(...mayBe), moods, tones };
}
