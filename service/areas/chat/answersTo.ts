import { anything, echoes, feelingFor, hurtful, interest } from "./feelingFor";
import { isQuestion, questionIn, surelyAsks } from "./isQuestion";
import { type Match, partsFor } from "./partsFor";
import { type Guess, guess, kinds, knowledge, ofHim, recipes, remarks } from "./said";
import { type Part, partsOf } from "./texts";
import questions from "./texts/forms.txt?raw";

/** How questions are asked, whatever they are about: the first that fits is taken. */
const forms = partsOf(questions);

const spoken = remarks.flat();
/** Goes with whatever is said in passing. */
const lightly = spoken.find(({ name }) => name === "随口一句") as Part;

const vague = new Set([...kinds.map(({ general }) => general), lightly, ...forms, ...echoes]);
/** Says nothing of what was told. */
export const isVague = ({ part }: Match) => vague.has(part);

/** While somebody says so, he is still at the same. */
export const isPassing = ({ part }: Match) => spoken.includes(part) || part === interest || part === anything;

/** Who has said all that he knows of a subject says what is true of all such things, and is still at it. */
export const stillAt = ({ name }: Part, general: Part): Part => ({ ...general, name });

export const plainly = (part: Part): Match => ({ part, found: undefined });

/** So like its examples is a line that is about the same. */
const alike = 0.8;
/** Of him, or of a washing machine, one can ask many things, and a wrong fact is worse than none. */
const alikeEnough = new Map<Part, number>([
  ...[...recipes, ...ofHim].map((part) => [part, 1] as const),
  ...knowledge.map((part) => [part, 1.15] as const),
]);
/** An example says nearly the same. */
const same = 1.9;

const sum = (chances: Float64Array) => chances.reduce((all, each) => all + each, 0);

/** What may be said to a line that is like others, the best first. */
export function answersTo(line: string): Match[] {
  const whole = guess(line);
  const form = partsFor(spoken, line);
  if (isRemark(line, whole, form.length > 0)) return toRemark(form, whole);
  if (surelyAsks(line)) return toOther(questionIn(line), guess(questionIn(line), true));
  // stories often have a question in them
  if (sum(whole.moods) > (isQuestion(line) ? 0.8 : 0.5)) return toTale(line, whole);
  const asked = guess(questionIn(line), true);
  return asked.likeness > whole.likeness ? toOther(questionIn(line), asked) : toOther(line, whole);
}

function isRemark(line: string, { part, likeness, moods, tones }: Guess, hasForm: boolean) {
  if (likeness > alike) return spoken.includes(part);
  if (hasForm) return sum(tones) > 0.1; // its form says nearly enough
  if (hurtful.test(line) && !line.includes("你")) return false; // that is never said in passing
  const enough = surelyAsks(line) ? 0.8 : isQuestion(line) ? 0.65 : Math.max(0.3, sum(moods));
  return sum(tones) > enough; // many questions sound like remarks
}

/** The tone of a remark is surer than what exactly is meant. */
function toRemark(form: Match[], { part, likeness, tones }: Guess): Match[] {
  const isMeant = spoken.includes(part) && likeness > (form.length ? alike : 0.65); // other answers of its tone fit as well
  const surest = Math.max(...tones);
  const [tone = lightly] = surest > 0.45 ? (remarks[tones.indexOf(surest)] ?? []) : [];
  return [...(isMeant ? [plainly(part)] : []), ...form, plainly(tone)];
}

/** Whoever knows what it is like knows how it feels. */
function toTale(story: string, { part, general, sort, likeness, moods }: Guess): Match[] {
  const isKnown = likeness > alike;
  const shares = Array.from(moods, (chance) => chance / sum(moods));
  // what it is like tells more of a mood than single words
  const felt = feelingFor(story, part, isKnown ? shares.map((share, mood) => (share + 2 * Number(mood === sort)) / 3) : shares);
  return (isKnown && part !== general ? [part, ...felt.map((each) => stillAt(part, each))] : felt).map(plainly);
}

function toOther(text: string, { part, general, likeness }: Guess): Match[] {
  const [isAsked, isHis] = [isQuestion(text), text.includes("你")];
  const own = likeness > (alikeEnough.get(part) ?? alike) && part !== general ? [plainly(part)] : [];
  const asked = isAsked || isHis ? partsFor(forms, text) : [];
  // his own words show that somebody listens
  const taken = isHis && likeness < same ? asked.filter(({ found }) => found.groups) : [];
  return [...taken, ...own, ...asked, plainly(isAsked || isHis ? general : anything)];
}
