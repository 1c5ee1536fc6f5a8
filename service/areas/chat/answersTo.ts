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

/** Learns when somebody first talks, which takes a moment. */
let recognizer: Recognizer | undefined;

const vague = new Set([...kinds.map(({ general }) => general), ...forms, pity, delight, wonder, interest, anything]);
/** Says nothing of what was told. */
export const isVague = ({ part }: Match) => vague.has(part);

export const plainly = (part: Part): Match => ({ part, found: undefined });

/** By so much the best kind stands out from the next one: then it is most likely meant, or surely. */
const [clear, sure] = [0.12, 0.25];
/** So probable is the sort of a story whose kind is believed, and so like its examples one that fits several kinds. */
const [likely, alike] = [0.75, 0.6];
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
  /** Of its sort. */
  chance: number;
}

/** What may be said to a line that is like others, the best first. */
export function answersTo(text: string): Match[] {
  recognizer ??= new Recognizer(kinds);
  const { near, sorts } = recognizer.recognize(text);
  const [best, next] = [...near].map((is, at) => ({ is, at })).sort((one, other) => other.is - one.is);
  const kind = kinds[best?.at ?? 0];
  if (!best || !next || !kind) return [];
  const { part, general, sort } = kind;
  const [lead, chance] = [best.is - next.is, sorts[sort] ?? 0];
  const guess = { part, general, likeness: best.is, lead, chance };
  const moods = sorts.slice(0, tales.length);
  const told = moods.reduce((sum, each) => sum + each);
  return told > (isQuestion(text) ? 0.8 : 0.5) ? toTale(guess, moods.map((mood) => mood / told)) : toOther(text, guess);
}

/** Whoever may be hurt is comforted and never laughed at; where nobody can tell how it was, he is only asked for more. */
function toTale({ part, general, likeness, lead, chance }: Guess, moods: Float64Array): Match[] {
  const isMeant = lead > sure || (chance > likely && (lead > clear || likeness > alike));
  const own = isMeant && part !== general ? [plainly(part)] : [];
  const [sad = 0, bad = 0, good = 0] = moods;
  if (sad + bad > 0.6) return [...own, ...(sad > bad ? [sadness] : [pity, trouble]).map(plainly)];
  if (good > 0.6) return [...own, plainly(delight), plainly(joy)];
  return [...own, ...(sad + bad + good > 0.4 ? [interest, anything] : [wonder, daily]).map(plainly)];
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
