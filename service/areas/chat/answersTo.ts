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
import things from "./texts/topics.txt?raw";

/** How questions are asked, whatever they are about: the first that fits is taken. */
const forms = partsOf(questions);
/** The last two parts marvel at what somebody tells, and are true of whatever that is. */
const [wonder, anything] = forms.splice(-2) as [Part, Part];

/** What is true of all that happens with something. The first that fits is taken. */
const topics = partsOf(things);

/** What people say, sort by sort. The first part of each answers all that belongs there. */
const tales = [sad, bad, good, tells].map(partsOf);
const [[sadness], , , [daily]] = tales as [Part[], Part[], Part[], Part[]];
const [knowledge, ofHim, remarks] = [facts, you, turns].map(partsOf) as [Part[], Part[], Part[]];
export const kinds = [...tales, knowledge, ofHim, ...[advice, world, want].map(partsOf), remarks].flatMap((parts, sort) =>
  parts.map((part) => ({ part, general: parts[0] as Part, sort, examples: part.examples })),
);

/** Learns when somebody first talks, which takes a moment. */
let recognizer: Recognizer | undefined;

const vague = new Set([...kinds.map(({ general }) => general), ...forms, ...topics, wonder, anything]);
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
  /** The next best is of the same sort. */
  isSortSure: boolean;
}

/** What may be said to a line that is like others, the best first. */
export function answersTo(text: string): Match[] {
  recognizer ??= new Recognizer(kinds);
  const { near, sorts } = recognizer.recognize(text);
  const [best, next] = [...near].map((is, at) => ({ is, at })).sort((one, other) => other.is - one.is);
  const kind = kinds[best?.at ?? 0];
  if (!best || !next || !kind) return [];
  const { part, general, sort } = kind;
  const [lead, chance, isSortSure] = [best.is - next.is, sorts[sort] ?? 0, kinds[next.at]?.sort === sort];
  const guess = { part, general, likeness: best.is, lead, chance, isSortSure };
  const told = sorts.slice(0, tales.length).reduce((sum, each) => sum + each);
  return told > (isQuestion(text) ? 0.8 : 0.5) ? toTale(text, guess) : toOther(text, guess);
}

function toTale(text: string, { part, general, likeness, lead, chance, isSortSure }: Guess): Match[] {
  const isMeant = lead > sure || (chance > likely && (lead > clear || likeness > alike));
  const own = isMeant && part !== general ? [plainly(part)] : [];
  const isSad = general === sadness;
  const isFelt = isSortSure && general !== daily && chance > (isSad ? 0.5 : 0.8);
  const [topic = plainly(anything)] = partsFor(topics, text);
  const rest = isFelt ? plainly(general) : topic;
  return isFelt || isSad || (lead > sure && own.length) ? [...own, rest] : [plainly(wonder), ...own, rest];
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
