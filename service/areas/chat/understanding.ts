import { asksBack, isQuestion } from "./isQuestion";
import { type Match, partsFor } from "./partsFor";
import { Recognizer } from "./Recognizer";
import { type Part, partsOf } from "./texts";
import questions from "./texts/forms.txt?raw";
import courtesies from "./texts/manners.txt?raw";
import answers from "./texts/replies.txt?raw";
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

const manners = partsOf(courtesies);
const replies = partsOf(answers);
/** How questions are asked, whatever they are about: the first that fits is taken. */
const forms = partsOf(questions);
/** The last two parts marvel at what somebody tells, and are true of whatever that is. */
const [wonder, anything] = forms.splice(-2) as [Part, Part];

/** What people say, by what one answers. The first part of each file is true of all that belongs there. */
const tales = [sad, bad, good, tells].map(partsOf);
const knowledge = partsOf(facts);
const kinds = [...tales, knowledge, ...[you, advice, world, want, turns].map(partsOf)].flatMap((parts, sort) =>
  parts.map((part) => ({ part, general: parts[0] as Part, sort, examples: part.examples })),
);
/** Learns when somebody first talks, which takes a moment. */
let learned: Recognizer | undefined;
const recognize = (text: string) => (learned ??= new Recognizer(kinds)).recognize(text);

const generals = new Set([...kinds.map(({ general }) => general), ...forms, wonder, anything]);
/** Says nothing of what was told. */
export const isVague = ({ part }: Match) => generals.has(part);

/** By so much the best kind stands out from the next one: then it is surely meant, or most likely. Questions name what they are about. */
const [sure, clear, asked] = [0.25, 0.12, 0.04];

const plainly = (part: Part): Match => ({ part, found: undefined });

/** What may be said to a line that is like others, the best first. */
function answersTo(text: string): Match[] {
  const { near, sorts } = recognize(text);
  const [best, next] = [...near].map((is, at) => ({ is, at })).sort((one, other) => other.is - one.is);
  const kind = kinds[best?.at ?? 0];
  if (!kind) return [];
  const lead = (best?.is ?? 0) - (next?.is ?? 0);
  const isLikely = (sort: number) => (sorts[sort] ?? 0) > 0.7;
  const isTale = sorts.slice(0, tales.length).reduce((sum, chance) => sum + chance, 0) > 0.5;
  const least = isTale ? clear : knowledge.includes(kind.part) ? clear : asked; // what is so is told of nothing else
  const own = lead > least ? [plainly(kind.part)] : [];
  if (!isTale) return [...own, ...partsFor(forms, text), plainly(kind.general)];
  const general = plainly(isLikely(kind.sort) ? kind.general : anything);
  return lead > sure || kind.sort === 0 ? [...own, general] : [plainly(wonder), ...own, general];
}

/** Whoever laughs or greets and goes on wants to hear something about the rest. */
const laughter = /^[哈嘿嘻呵h]{2,}[\s，,。！!~～]*(?=.{4})/i;
const greeting =
  /^((((大家|各位|你们|诸位|你|您)好|(大家|各位)?(早上|中午|下午|晚上)好|hi|hello|嗨|哈[喽啰])(呀|啊|大家|各位)?)[\s，,。！!~～]+)+(?=.{3})/i;

/** Few words that say little belong to what was told before. */
const isAfterword = (text: string) => text.length < 8 && !text.includes("你") && !isQuestion(text);

/** Whatever may answer a line, the best first. `asked` is what the other one wanted to know, `subject` what they are at. */
export function understand(line: string, subject: string, asked: string): Match[] {
  const text = line.replace(greeting, "").replace(laughter, "");
  const own = answersTo(text);
  const isOpen = own.every(isVague);
  const toAnswer = replies.filter(({ name }) => name === asked && text.length < 12 && (asksBack(text) || !isQuestion(text)));
  const said = partsFor(toAnswer, text).filter(({ found }) => isOpen || (text.length < 6 && !found.groups));
  // who was told already says it only to be polite
  const back = asksBack(text) && asked !== subject ? `${asked || subject}？` : "";
  const before = kinds.filter(({ part }) => part.name === subject);
  return [
    ...partsFor(manners, text),
    ...kinds.filter(({ part }) => part.name === back).map(({ part }) => plainly(part)),
    ...said,
    ...(isOpen ? toAnswer.filter(({ words }) => !words).map(plainly) : []),
    ...(isOpen && isAfterword(text) ? before.map(({ general }) => plainly(general)) : []),
    ...own,
  ];
}
export const ranked = (text: string) =>
  [...recognize(text).near]
    .map((is, at) => [is, kinds[at]!.part.name] as const)
    .sort((a, b) => b[0] - a[0])
    .slice(0, 3)
    .map(([is, n]) => `${n} ${is.toFixed(2)}`)
    .join(" ");
