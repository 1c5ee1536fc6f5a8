import { setImmediate as breathe } from "node:timers/promises";
import { everyNow } from "../../world/habits";
import { isQuestion } from "./isQuestion";
import { type Match, partsFor } from "./partsFor";
import { Recognizer } from "./Recognizer";
import { type Part, partsOf } from "./texts";
import questions from "./texts/forms.txt?raw";
import advice from "./texts/said/advice.txt?raw";
import bad from "./texts/said/bad.txt?raw";
import facts from "./texts/said/facts.txt?raw";
import good from "./texts/said/good.txt?raw";
import sad from "./texts/said/sad.txt?raw";
import tells from "./texts/said/tells.txt?raw";
import turns from "./texts/said/turns.txt?raw";
import want from "./texts/said/want.txt?raw";
import world from "./texts/said/world.txt?raw";
import you from "./texts/said/you.txt?raw";

/** How questions are asked, whatever they are about: the first that fits is taken. */
const forms = partsOf(questions);
/** The last parts take up what somebody tells: trouble, good news, what makes one smile, and what may be any of them. */
const [pity, delight, wonder, interest, anything] = forms.splice(-5) as [Part, Part, Part, Part, Part];

/** What people say, sort by sort. The first part of each answers all that belongs there. */
const tales = [sad, bad, good, tells].map(partsOf);
const [sadness, trouble, joy, daily] = tales.map(([general]) => general) as [Part, Part, Part, Part];
const [knowledge, ofHim, remarks] = [facts, you, turns].map(partsOf) as [Part[], Part[], Part[]];
export const kinds = [...tales, knowledge, ofHim, ...[advice, world, want].map(partsOf), remarks].flatMap((parts, sort) =>
  parts.map((part) => ({ part, general: parts[0] as Part, sort, examples: part.examples })),
);

const recognizer = new Recognizer(kinds);
/** Learning takes a moment, in which nobody shall wait. */
everyNow(2000, async () => {
  while (recognizer.learnOn()) await breathe();
});

const vague = new Set([...kinds.map(({ general }) => general), ...forms, pity, delight, wonder, interest, anything]);
/** Says nothing of what was told. */
export const isVague = ({ part }: Match) => vague.has(part);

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
  if (told < (isQuestion(text) ? 0.8 : 0.5)) return toOther(text, guess);
  const felt = feelingFor(moods.map((mood) => mood / told));
  return [...(isNamed(guess) ? [guess.part] : []), ...felt].map(plainly);
}

const isNamed = ({ part, general, likeness, lead }: Guess) => part !== general && likeness + lead > close;

/** Whoever may be hurt is comforted and never laughed at. Where nobody can tell how it was, he is only asked for more. */
function feelingFor([sad = 0, bad = 0, good = 0, odd = 0]: Float64Array): Part[] {
  if (sad > 0.5) return [sadness];
  if (sad + bad > 0.6) return [pity, trouble];
  if (good > 0.6) return [delight, joy];
  return odd > 0.7 ? [wonder, daily] : [interest, anything];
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
