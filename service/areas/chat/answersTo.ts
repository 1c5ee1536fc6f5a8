import { setImmediate as breathe } from "node:timers/promises";
import { everyNow } from "../../world/habits";
import { anything, echoes, feelingFor, interest, tales } from "./feelingFor";
import { isQuestion } from "./isQuestion";
import { type Match, partsFor } from "./partsFor";
import { Recognizer } from "./Recognizer";
import { type Part, partsOf } from "./texts";
import questions from "./texts/forms.txt?raw";
import advice from "./texts/said/advice.txt?raw";
import facts from "./texts/said/facts.txt?raw";
import turns from "./texts/said/turns.txt?raw";
import want from "./texts/said/want.txt?raw";
import world from "./texts/said/world.txt?raw";
import you from "./texts/said/you.txt?raw";

/** How questions are asked, whatever they are about: the first that fits is taken. */
const forms = partsOf(questions);

/** What people say, sort by sort. The first part of each answers all that belongs there. */
const [knowledge, ofHim, remarks] = [facts, you, turns].map(partsOf) as [Part[], Part[], Part[]];
export const kinds = [...tales, knowledge, ofHim, ...[advice, world, want].map(partsOf), remarks].flatMap((parts, sort) =>
  parts.map((part) => ({ part, general: parts[0] as Part, sort, examples: part.examples })),
);

const recognizer = new Recognizer(kinds);
/** Learning takes a moment, in which nobody shall wait. */
everyNow(2000, async () => {
  while (recognizer.learnOn()) await breathe();
});

const vague = new Set([...kinds.map(({ general }) => general), ...forms, ...echoes]);
/** Says nothing of what was told. */
export const isVague = ({ part }: Match) => vague.has(part);

/** While somebody says so, he is still at the same. */
export const isPassing = ({ part }: Match) => remarks.includes(part) || part === interest || part === anything;

/** Who has said all that he knows of a subject says what is true of all such things, and is still at it. */
export const stillAt = ({ name }: Part, general: Part): Part => ({ ...general, name });

export const plainly = (part: Part): Match => ({ part, found: undefined });

/** By so much the best kind stands out from the next one: then it is surely meant. */
const sure = 0.25;
/** So near are words that name what they are about. Of him, and of facts, one can ask many things about the same. */
const [close, closer] = [0.8, 1];

/** What a line most likely is. */
interface Guess {
  part: Part;
  /** Answers all of its sort. */
  general: Part;
  sort: number;
  /** To the examples of its kind, and by how much more than to any other. */
  likeness: number;
  lead: number;
}

/** What may be said to a line that is like others, the best first. */
export function answersTo(text: string): Match[] {
  const { near, sorts } = recognizer.recognize(text);
  const [best, next] = [...near].map((is, at) => ({ is, at })).sort((one, other) => other.is - one.is);
  const kind = kinds[best?.at ?? 0];
  if (!best || !next || !kind) return [];
  const guess = { ...kind, likeness: best.is, lead: best.is - next.is };
  const moods = sorts.slice(0, tales.length);
  const told = moods.reduce((sum, each) => sum + each);
  const isTale = told > (isQuestion(text) ? 0.8 : 0.5);
  return isTale ? toTale(guess, (mood) => (moods[mood] ?? 0) / told) : toOther(text, guess);
}

/** Whoever knows what it is like knows how it feels. */
function toTale({ part, general, sort, likeness, lead }: Guess, chance: (mood: number) => number): Match[] {
  const isKnown = likeness + lead > close;
  const felt = feelingFor(tales.map((_, mood) => (isKnown ? Number(mood === sort) : chance(mood))));
  return (isKnown && part !== general ? [part, ...felt.map((each) => stillAt(part, each))] : felt).map(plainly);
}

function toOther(text: string, { part, general, likeness, lead }: Guess): Match[] {
  const [isAsked, isHis] = [isQuestion(text), text.includes("你")];
  const enough = knowledge.includes(part) || (ofHim.includes(part) && isHis) ? closer : close;
  const own = likeness + lead > enough ? [plainly(part)] : [];
  const asked = isAsked || isHis ? partsFor(forms, text) : [];
  const taken = asked.filter(({ found }) => found.groups && lead < sure); // his own words show that somebody listens
  const rest = isAsked ? general : isHis ? (remarks[0] as Part) : anything;
  return [...taken, ...own, ...asked, plainly(rest)];
}
