import { type Heard, hear, isChoice, isGrief, isJoy, isQuestion, isTale, likeliest } from "./heard";
import { type Match, partsFor, plainly } from "./partsFor";
import { reactionsTo } from "./reactions";
import { parts, partsLike } from "./said";
import { partsOf } from "./texts";
import questions from "./texts/forms.txt?raw";
import courtesies from "./texts/manners.txt?raw";
import answers from "./texts/replies.txt?raw";

/** What has a form of its own, and what must never be mistaken. */
const manners = partsOf(courtesies);
/** To what somebody says when he was asked. */
const replies = partsOf(answers);
/** Whoever is to choose names his choice. */
const choices = partsOf(questions);

/** Whoever laughs or greets and goes on wants to hear something about the rest. */
const laughter = /^[哈嘿嘻呵h]{2,}[\s，。！~～]*(?=.{4})/i;
const greeting =
  /^((((大家|各位|你们|诸位|你|您)好|(大家|各位)?(早上|中午|下午|晚上)好|早安?|hi|hello|嗨|哈[喽啰])(呀|啊|大家|各位)?)[\s，。！~～]+)+(?=.{3})/i;

/** So somebody begins to tell: `我跟你讲`. */
const attention = /^[哎诶欸]?(我?(跟|和|给)你(讲|说)(个事|件事)?|告诉你(个事|件事)?|你(知道吗|敢信吗?))[\s，：！]*(?=.{5})/;

/** `我养了只猫，你呢` asks `你养了只猫吗`. */
const toldAndAsked = /^我?([^，。！？]{2,12})[，。\s]+你呢？*$/;

/** `你呢` asks for the same that was just told. */
export const asksBack = (text: string) => /你呢？?$/.test(text);

const isFunny = ({ lines }: { lines: readonly { text: string }[] }) => lines.some(({ text }) => /哈哈|嘿嘿/.test(text));

/** What two are at: `mood` is of which sort the last story was, `asked` what the other one wanted to know. */
export interface Talk {
  subject: string;
  mood?: string | undefined;
  asked: string;
}

/** What fits so well opens a new matter, even after a question. */
const well = 0.75;
/** Hardly another matter has such words. */
const best = 1.05;

/** As far as a few words leave it open, they belong to what was told before. Whoever mourns still does. */
function within(heard: Heard, mood: string): Heard {
  const sure = isGrief(mood) ? 0 : (heard.get(likeliest(heard)) ?? 0);
  return new Map([...heard].map(([sort, chance]) => [sort, chance * sure + (sort === mood ? 1 - sure : 0)]));
}

/** Whatever may answer a line, the best first, and the mood of the talk from then on. */
export function understand(line: string, { subject, mood, asked }: Talk): { matches: Match[]; mood: string | undefined } {
  const text = line.replace(greeting, "").replace(laughter, "").replace(attention, "").replace(toldAndAsked, "你$1吗");
  const alone = hear(text);
  const isAsking = isQuestion(alone);
  const isGood = isJoy(likeliest(alone));
  const isAfterword = mood !== undefined && text.length < 8 && !/你|谢|哈/.test(text) && !isAsking && !isGood;
  const heard = isAfterword ? within(alone, mood) : alone;
  const sort = likeliest(heard);
  const isMourning = mood !== undefined && isGrief(mood) && !isGood;

  const known = partsLike(text, alone).filter(({ part }) => !(isMourning && isFunny(part)));
  const fitting = [...known, ...reactionsTo(heard, isMourning)].sort((one, other) => other.fit - one.fit);
  const isKnown = known.some(({ fit }) => fit > well);
  // whoever mourns needs no other answer to a few more words
  const still = isMourning && isAfterword ? parts.filter(({ name }) => name === subject) : [];
  const isReply = text.length < 12 && (asksBack(line) || !isAsking);
  const toReply = isReply ? replies.filter(({ name }) => name === asked) : [];
  // who was told already says it only to be polite
  const back = asksBack(line) && asked !== subject ? parts.filter(({ name }) => name === `${asked || subject}？`) : [];
  const matches = [
    ...partsFor(manners, text),
    ...[...still, ...back].map(plainly),
    ...partsFor(toReply, text).filter(({ found }) => !isKnown || (text.length < 6 && !found.groups)),
    ...(isKnown ? [] : toReply.filter(({ words }) => !words).map(plainly)),
    ...fitting.filter(({ fit }) => fit > best),
    ...(isChoice(heard) ? partsFor(choices, text) : []),
    ...fitting,
  ];
  return { matches, mood: isTale(sort) ? sort : mood };
}
