import { setImmediate as breathe } from "node:timers/promises";
import { everyNow } from "../../world/habits";
import { anything, echoes, feelingFor, interest, tales } from "./feelingFor";
import { isQuestion, questionIn, surelyAsks } from "./isQuestion";
import { type Match, partsFor } from "./partsFor";
import { Recognizer } from "./Recognizer";
import { type Part, partsOf } from "./texts";
import questions from "./texts/forms.txt?raw";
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

/** How questions are asked, whatever they are about: the first that fits is taken. */
const forms = partsOf(questions);

/** What people say, sort by sort. The first part of each answers all that belongs there. */
const [knowledge, ofHim, recipes] = [facts, you, howTo].map(partsOf) as [Part[], Part[], Part[]];
const counsel = [...partsOf(advice), ...recipes];
/** What needs no story, tone by tone. Some parts have a form of their own, whatever it is about. */
const remarks = [sorry, blame, warm, boast, oppose, tease, meet, turns, want, looks].map(partsOf);
const formed = remarks.flat();
/** Goes with whatever is said in passing. */
const lightly = formed.find(({ name }) => name === "随口一句") as Part;
const others = [...tales, knowledge, ofHim, counsel, partsOf(world)];
export const kinds = [...others, ...remarks].flatMap((parts, sort) =>
  parts.map((part) => ({ part, general: parts[0] as Part, sort, examples: part.examples })),
);

const recognizer = new Recognizer(kinds);
/** Learning takes a moment, in which nobody shall wait. */
everyNow(2000, async () => {
  while (recognizer.learnOn()) await breathe();
});

const vague = new Set([...kinds.map(({ general }) => general), lightly, ...forms, ...echoes]);
/** Says nothing of what was told. */
export const isVague = ({ part }: Match) => vague.has(part);

/** While somebody says so, he is still at the same. */
export const isPassing = ({ part }: Match) => formed.includes(part) || part === interest || part === anything;

/** Who has said all that he knows of a subject says what is true of all such things, and is still at it. */
export const stillAt = ({ name }: Part, general: Part): Part => ({ ...general, name });

export const plainly = (part: Part): Match => ({ part, found: undefined });

const close = 0.8;
/** So near are words that name what they are about. A wrong fact is worse than none, of him or a washing machine one can ask much else, and other advice is true of many things. */
const enoughFor = new Map<Part, number>([
  ...counsel.map((part) => [part, 0.7] as const),
  ...[...recipes, ...ofHim].map((part) => [part, 1] as const),
  ...knowledge.map((part) => [part, 1.15] as const),
]);
/** An example says nearly the same. */
const same = 1.9;
/** So near is a remark, whose answers fit much else of its tone, and so probable a tone that is believed. */
const [alike, likely] = [0.6, 0.45];

/** What a line most likely is. */
interface Guess {
  part: Part;
  /** Answers all of its sort. */
  general: Part;
  sort: number;
  /** To the examples of its kind, and by how much more than to any other. */
  likeness: number;
  lead: number;
  /** How likely each sort is. */
  sorts: Float64Array;
}

/** Sorts before `from` are left out. */
function guess(text: string, from = 0): Guess {
  const { near, sorts } = recognizer.recognize(text);
  const mayBe = kinds.map((kind, at) => ({ kind, is: near[at] ?? 0 })).filter(({ kind }) => kind.sort >= from);
  const [best, next] = mayBe.sort((one, other) => other.is - one.is) as [(typeof mayBe)[0], (typeof mayBe)[0]];
  return { ...best.kind, likeness: best.is, lead: best.is - next.is, sorts };
}

const sum = (chances: Float64Array) => chances.reduce((all, each) => all + each, 0);

/** What may be said to a line that is like others, the best first. */
export function answersTo(line: string): Match[] {
  const whole = guess(line);
  const [told, spoken] = [whole.sorts.slice(0, tales.length), whole.sorts.slice(others.length)];
  const form = partsFor(formed, line);
  const enough = form.length ? 0.1 : isQuestion(line) ? 0.65 : Math.max(0.3, sum(told)); // many remarks look like questions
  const isKnown = whole.likeness + whole.lead > close;
  if (isKnown ? whole.sort >= others.length : sum(spoken) > enough) return toRemark(form, spoken, whole);
  const question = questionIn(line);
  if (surelyAsks(line)) return toOther(question, guess(question, tales.length));
  return sum(told) > (isQuestion(line) ? 0.8 : 0.5) ? toTale(line, told, whole) : toOther(line, whole);
}

/** The tone of a remark is surer than what exactly is meant. */
function toRemark(form: Match[], tones: Float64Array, { part, likeness }: Guess): Match[] {
  const isMeant = formed.includes(part) && likeness > (form.length ? close : alike);
  const surest = Math.max(...tones);
  const [tone = lightly] = surest > likely ? (remarks[tones.indexOf(surest)] ?? []) : [];
  return [...(isMeant ? [plainly(part)] : []), ...form, plainly(tone)];
}

/** Whoever knows what it is like knows how it feels. */
function toTale(text: string, moods: Float64Array, { part, general, sort, likeness, lead }: Guess): Match[] {
  const isKnown = likeness + lead > close;
  const all = sum(moods);
  // two signs of a mood are surer than one
  const felt = feelingFor(
    text,
    Array.from(moods, (chance, mood) => (isKnown ? (Number(mood === sort) + chance / all) / 2 : chance / all)),
  );
  return (isKnown && part !== general ? [part, ...felt.map((each) => stillAt(part, each))] : felt).map(plainly);
}

function toOther(text: string, { part, general, likeness, lead }: Guess): Match[] {
  const [isAsked, isHis] = [isQuestion(text), text.includes("你")];
  const own = likeness + lead > (enoughFor.get(part) ?? close) && part !== general ? [plainly(part)] : [];
  const asked = isAsked || isHis ? partsFor(forms, text) : [];
  // his own words show that somebody listens
  const taken = isHis && likeness + lead < same ? asked.filter(({ found }) => found.groups) : [];
  return [...taken, ...own, ...asked, plainly(isAsked || isHis ? general : anything)];
}
