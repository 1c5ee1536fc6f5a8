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
/** The last two parts marvel at what somebody tells, and are true of whatever that is. */
const [wonder, anything] = forms.splice(-2) as [Part, Part];

/** What people say, sort by sort. The first part of each answers all that belongs there. */
const tales = [sad, bad, good, tells].map(partsOf);
const [knowledge, ofHim, remarks] = [facts, you, turns].map(partsOf) as [Part[], Part[], Part[]];
export const kinds = [...tales, knowledge, ofHim, ...[advice, world, want].map(partsOf), remarks].flatMap((parts, sort) =>
  parts.map((part) => ({ part, general: parts[0] as Part, sort, examples: part.examples })),
);

/** Learns when somebody first talks, which takes a moment. */
let recognizer: Recognizer | undefined;

const vague = new Set([...kinds.map(({ general }) => general), ...forms, wonder, anything]);
/** Says nothing of what was told. */
export const isVague = ({ part }: Match) => vague.has(part);

export const plainly = (part: Part): Match => ({ part, found: undefined });

/** By so much the best kind stands out from the next one: then it is most likely meant, or surely. */
const [clear, sure] = [0.12, 0.25];
/** So near are words that name what they are about. Of him one can ask many things about the same. */
const [close, closer] = [0.8, 1.05];

/** What may be said to a line that is like others, the best first. */
export function answersTo(text: string): Match[] {
  recognizer ??= new Recognizer(kinds);
  const { near, sorts } = recognizer.recognize(text);
  const [best, next] = [...near].map((is, at) => ({ is, at })).sort((one, other) => other.is - one.is);
  const kind = kinds[best?.at ?? 0];
  if (!best || !next || !kind) return [];
  const { part, general, sort } = kind;
  const lead = best.is - next.is;
  const isTale = sorts.slice(0, tales.length).reduce((sum, chance) => sum + chance) > 0.5;
  if (isTale) {
    const own = lead > clear && part !== general ? [plainly(part)] : [];
    const isSad = tales[0]?.[0] === general;
    const isSure = (sorts[sort] ?? 0) > (isSad ? 0.5 : 0.8) && kinds[next.at]?.sort === sort;
    const rest = plainly(isSure ? general : anything);
    return isSad || (lead > sure && own.length) ? [...own, rest] : [plainly(wonder), ...own, rest];
  }
  const isMeant = knowledge.includes(part)
    ? lead > clear
    : best.is + lead > (ofHim.includes(part) && text.includes("你") ? closer : close);
  const own = isMeant ? [plainly(part)] : [];
  const asked = partsFor(forms, text);
  const taken = asked.filter(({ found }) => found.groups && lead < sure); // his own words show that somebody listens
  return [...taken, ...own, ...asked, plainly(isQuestion(text) ? general : (remarks[0] as Part))];
}
